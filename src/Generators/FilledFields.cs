/*
 * Suppresses CS0649, the warning about fields that are never assigned, where the field carries one
 * of three attributes. For each reported diagnostic it goes from the source location to the syntax
 * node, from there to the declared symbol, and looks at the names of its attributes.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Bramblemane.Generators;

/// <summary>The compiler cannot see that content and the registry fill fields marked for them; this tells it.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FilledFields : DiagnosticSuppressor
{
    private static readonly SuppressionDescriptor NeverAssigned =
        new("FILLED1", "CS0649", "Content writes fields marked Authored, the registry those marked Inject, the engine those marked Sibling.");

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions => ImmutableArray.Create(NeverAssigned);

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (var diagnostic in context.ReportedDiagnostics)
        {
            // A diagnostic without a syntax tree offers no node to find the field by.
            if (diagnostic.Location.SourceTree is not { } tree)
            {
                continue;
            }

            var node = tree.GetRoot(context.CancellationToken).FindNode(diagnostic.Location.SourceSpan);
            var field = context.GetSemanticModel(tree).GetDeclaredSymbol(node, context.CancellationToken);
            // Only the simple class name is compared, so namespaces play no part, and renaming one
            // of these attributes means changing it here too.
            if (field?.GetAttributes().Any(mark => mark.AttributeClass?.Name is "AuthoredAttribute" or "InjectAttribute" or "SiblingAttribute") == true)
            {
                context.ReportSuppression(Suppression.Create(NeverAssigned, diagnostic));
            }
        }
    }
}
