namespace Bramblemane.Game;

/// <summary>Receives every pointer on the screen; see <see cref="InputManager.Register"/>.</summary>
public interface IInputReceiver
{
    /// <param name="data">The pointer that went down.</param>
    /// <param name="dataList">Every pointer of this step, for gestures of two fingers.</param>
    void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList);

    /// <summary>Called in every step in which the pointer stays down, moving or not.</summary>
    void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList);

    /// <summary>The pointer was lifted, or taken away when <see cref="InputManager.IInputData.Canceled"/> says so.</summary>
    void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList);
}
