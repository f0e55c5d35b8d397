/*
 * Joins two sources: reflection tells which types and members content can use, and the XML
 * documentation beside each assembly tells what they mean. Print loads the summaries first, then
 * walks the types by name and looks up each type and member under the key that KeyOf builds. A
 * member without a summary is still printed, just without a description.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Bramblemane.Engine;
using Bramblemane.Game;

namespace Bramblemane.Desktop;

/// <summary>Prints all that content can say, from the comments of the code, so that authors need not read C#.</summary>
internal static partial class ContentReference
{
    public static int Print()
    {
        // A name such as "M:Some.Type.Act(System.Int32)" becomes "Some.Type.Act". Overloads then
        // share a key, which a lookup allows where a dictionary would throw.
        var summaries = new[] { typeof(Component).Assembly, typeof(BramblemaneGame).Assembly }
            .SelectMany(assembly => XDocument.Load(Path.ChangeExtension(assembly.Location, "xml")).Descendants("member"))
            .ToLookup(member => member.Attribute("name")!.Value[2..].Split('(')[0], member => PlainText(member.Element("summary")));
        foreach (var (title, basis) in new[] { ("Entries", typeof(DataAsset)), ("Components", typeof(Component)), ("Nodes", typeof(Node)) })
        {
            Console.WriteLine($"# {title}\n");
            foreach (var type in ContentTypes.AllOf(basis).OrderBy(type => type.Name, StringComparer.Ordinal))
            {
                Console.WriteLine($"## {type.Name}\n{summaries[KeyOf(type)].FirstOrDefault()}");
                foreach (var (member, form) in MembersOf(type))
                {
                    // The underscore goes only from the printed name; the key needs the real one,
                    // and the declaring type, because an inherited member is documented under its
                    // base.
                    Console.WriteLine($"- `{member.Name.TrimStart('_')}` ({form}) {summaries[$"{KeyOf(member.DeclaringType!)}.{member.Name}"].FirstOrDefault()}");
                }

                Console.WriteLine();
            }
        }

        return 0;
    }

    private static IEnumerable<(MemberInfo Member, string Form)> MembersOf(Type type)
    {
        foreach (var field in ContentMember.Of(type))
        {
            yield return (field.Info, NameOf(field.Type) + (field.IsRequired ? ", required" : ""));
        }

        foreach (var member in type.GetMembers())
        {
            if (member.IsDefined(typeof(RunnerInputAttribute)))
            {
                yield return (member, "entered by a link");
            }
            else if (member is PropertyInfo answer && member.IsDefined(typeof(OutputAttribute)))
            {
                yield return (member, $"answers {NameOf(answer.PropertyType)}");
            }
        }
    }

    /// <summary>
    /// The full name of a closed generic type contains its arguments, and that of a nested type a
    /// plus sign; documentation keys have neither.
    /// </summary>
    private static string KeyOf(Type type) => (type.IsGenericType ? type.GetGenericTypeDefinition() : type).FullName!.Replace('+', '.');

    /// <summary>
    /// Arrays and generics are unwrapped recursively, so int[] reads "list of Int32". An enum with
    /// more than 16 names falls through to its type name.
    /// </summary>
    private static string NameOf(Type type) => type switch
    {
        { IsArray: true } => $"list of {NameOf(type.GetElementType()!)}",
        { IsGenericType: true } => $"{type.Name.Split('`')[0]} of {string.Join(" and ", type.GenericTypeArguments.Select(NameOf))}",
        { IsEnum: true } when Enum.GetNames(type) is { Length: <= 16 } names => string.Join(" | ", names),
        _ => type.Name,
    };

    /// <summary>
    /// An empty element such as a see reference has no text, so the last part of its first
    /// attribute stands in: "T:Some.Place.Horse" gives "Horse". Parameters are cut off first, as
    /// their types contain dots too.
    /// </summary>
    private static string PlainText(XElement? summary) => Spaces().Replace(
        string.Concat(summary?.Nodes().Select(node => node switch
        {
            XElement { IsEmpty: true } link => link.FirstAttribute?.Value.Split('(')[0].Split('.')[^1],
            XElement marked => marked.Value,
            _ => ((XText)node).Value,
        }) ?? []),
        " ").Trim();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
