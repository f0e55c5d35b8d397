namespace Bramblemane.Engine;

/// <summary>What the engine has to know of the game it runs.</summary>
public interface IGame
{
    string Title { get; }

    /// <summary>A vector drawing in the content folder, without its extension.</summary>
    string IconPath => "icon";

    /// <summary>Called first of all, on another thread: for what takes long and needs neither content nor a window.</summary>
    void WorkAhead(RunOptions options)
    {
    }

    /// <summary>Called once, when content is read and the loop is about to begin.</summary>
    void Begin(RunOptions options);

    /// <summary>Called for every component before it wakes or is set up: the game fills what the engine knows nothing of.</summary>
    void Equip(Component component)
    {
    }

    /// <summary>Called once before everything is torn down: the last chance to finish what must not be lost.</summary>
    void End();
}
