namespace Bramblemane.Game;

/// <summary>Takes all input away from the other main receivers while it is registered, and notes the first press.</summary>
public sealed class BlockInputListener : IInputReceiver
{
    private int _finger = -1;

    public bool HasDowned { get; private set; }

    public bool HasUped { get; private set; }

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        HasDowned = true;
        _finger = _finger < 0 ? data.Id : _finger;
    }

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (data.Id == _finger)
        {
            _finger = -1;
            HasUped = true;
        }
    }
}
