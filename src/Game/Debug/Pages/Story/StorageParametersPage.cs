/*
 * Lists the stored parameters by name, each with a button that resets it. ValueOf adds the present
 * value to the name for the types it can read.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Gives any flag, counter or timer its default again.</summary>
public sealed class StorageParametersPage : Page
{
    public override string Title => "Storage Parameters";

    protected override void Setup()
    {
        foreach (var parameter in Assets.AllOf<StorageParameter>().OrderBy(parameter => parameter.Name))
        {
            Rows.Add(parameter.Name + ValueOf(parameter)).Button("Set default", parameter.ResetToDefault);
        }
    }

    /// <summary>
    /// Only bool and int parameters show a value; any other type appears by its name alone, but can
    /// still be reset.
    /// </summary>
    private static string ValueOf(StorageParameter parameter) => parameter switch
    {
        StorageParameter<bool> flag => $": {Core.Require<StorageParametersManager>().GetValueOrDefault(flag)}",
        StorageParameter<int> number => $": {Core.Require<StorageParametersManager>().GetValueOrDefault(number)}",
        _ => "",
    };
}
