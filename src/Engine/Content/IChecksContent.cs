namespace Bramblemane.Engine;

/// <summary>For components that can tell mistakes in their fields which no field type can, while nothing of them is alive.</summary>
public interface IChecksContent
{
    /// <summary>Calls <paramref name="report"/> with a field's name and what is wrong with it.</summary>
    void CheckContent(Action<string, string> report);
}
