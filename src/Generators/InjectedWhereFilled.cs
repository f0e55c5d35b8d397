/*
 * Reports an error for a field marked with InjectAttribute whose containing type is, or descends
 * from, a type named Node or DataAsset. Initialize registers Check for field symbols, and Check
 * looks at the attributes first and then walks up the base types.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Bramblemane.Generators;

/// <summary>Fields marked Inject are filled in components; in a node or an asset they would stay empty until somebody plays it.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class InjectedWhereFilled : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor NeverFilled = new(
        "FILLED2", "Never filled", "Nobody fills {0}: nodes and assets hold managers as Injected<{1}>", "Usage", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(NeverFilled);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        // Check may now run on several threads at once, so it must keep no state between calls.
        context.EnableConcurrentExecution();
        context.RegisterSymbolAction(Check, SymbolKind.Field);
    }

    private static void Check(SymbolAnalysisContext context)
    {
        var field = (IFieldSymbol)context.Symbol;
        if (!field.GetAttributes().Any(mark => mark.AttributeClass?.Name == "InjectAttribute"))
        {
            return;
        }

        // Starts at the declaring type itself and goes on to the top, so indirect descendants are
        // caught too.
        for (var type = field.ContainingType; type is not null; type = type.BaseType)
        {
            if (type.Name is "Node" or "DataAsset")
            {
                context.ReportDiagnostic(Diagnostic.Create(NeverFilled, field.Locations[0], field.Name, field.Type.Name));
            }
        }
    }
}
