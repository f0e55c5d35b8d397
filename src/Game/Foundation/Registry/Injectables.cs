namespace Bramblemane.Game;

/// <summary>Set up first, when everything of the scope is registered but nothing has been set up.</summary>
public interface IPreInjectable
{
    void OnPreBindComplete();
}

/// <summary>The usual set-up: inject the other managers and subscribe to events.</summary>
public interface IInjectable
{
    void OnBindComplete();
}

/// <summary>Set up last, when every manager of the scope has had its usual set-up.</summary>
public interface IPostInjectable
{
    void OnPostBindComplete();
}
