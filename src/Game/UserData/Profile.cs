namespace Bramblemane.Game;

/// <summary>The player's name, as places in the lists that names are chosen from.</summary>
public sealed class ProfileModel
{
    public int FirstNameIndex;
    public int LastName1Index;
    public int LastName2Index;

    /// <summary>The server has not said yet that it knows this name, so this one counts and not the account's.</summary>
    public bool IsUnsent;
}

public class ProfileView
{
    protected ProfileView(ProfileModel model)
    {
        Model = model;
        ReadNames();
    }

    public int FirstNameIndex => Model.FirstNameIndex;

    public int LastName1Index => Model.LastName1Index;

    public int LastName2Index => Model.LastName2Index;

    public string FirstName { get; private set; } = "";

    public string LastName { get; private set; } = "";

    public string FullName => $"{FirstName} {LastName}";

    /// <summary>As servers keep it.</summary>
    public string StoredName => PlayerNames.IndexesToString(FirstNameIndex, LastName1Index, LastName2Index);

    protected ProfileModel Model { get; }

    /// <summary>A place beyond its list, as another version may have saved it, reads as the first.</summary>
    protected void ReadNames()
    {
        var names = PlayerNames.Get();
        FirstName = PlayerNames.At(names.FirstNames, FirstNameIndex);
        LastName = PlayerNames.At(names.LastNames1, LastName1Index) + PlayerNames.At(names.LastNames2, LastName2Index);
    }
}

public sealed class ProfileController : ProfileView
{
    private readonly DataMonitor _monitor;

    [Inject]
    private BackendManager _backendManager = null!;

    public ProfileController(ProfileModel model, DataMonitor monitor)
        : base(model)
    {
        _monitor = monitor;
        this.Inject();
        if (model.IsUnsent)
        {
            SendName();
        }
    }

    public void SetName(int firstNameIndex, int lastName1Index, int lastName2Index)
    {
        Model.FirstNameIndex = firstNameIndex;
        Model.LastName1Index = lastName1Index;
        Model.LastName2Index = lastName2Index;
        Model.IsUnsent = true;
        _monitor.SetChanged();
        ReadNames();
        EventManager<Player.ChangedNameEvent>.Invoke(new(firstNameIndex, lastName1Index, lastName2Index, FirstName, LastName));
        SendName();
    }

    private void SendName()
    {
        if (!_backendManager.IsConnected)
        {
            return;
        }

        var sent = (FirstNameIndex, LastName1Index, LastName2Index);
        _backendManager.UpdatePlayerName(FirstNameIndex, LastName1Index, LastName2Index, onStored: () =>
        {
            Model.IsUnsent = sent != (FirstNameIndex, LastName1Index, LastName2Index);
            _monitor.SetChanged();
        });
    }
}
