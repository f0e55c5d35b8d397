namespace Bramblemane.Game;

/// <summary>How far the player is in the season.</summary>
public sealed class AdventurePassModel
{
    /// <summary>The season it is about; empty before the first.</summary>
    public string PassId = "";

    public int Level;

    /// <summary>Gathered since the level was reached.</summary>
    public int Points;

    /// <summary>The season before, and how far the player came in it.</summary>
    public string EndedPassId = "";
    public int EndedLevel;
    public int EndedPoints;

    /// <summary>The tasks of the season before have not been cleared away yet.</summary>
    public bool HasTasksOfEndedPass;
}

public class AdventurePassView(AdventurePassModel model)
{
    public bool HasPassId => PassId.Length > 0;

    public string PassId => model.PassId;

    public int Level => model.Level;

    public int Points => model.Points;

    public bool HasTasksOfEndedPass => model.HasTasksOfEndedPass;

    protected AdventurePassModel Model => model;

    /// <summary>Known of the season before the current one; 0 for any other.</summary>
    public int LevelsCompletedIn(AdventurePass ended) => ended.Id != model.EndedPassId
        ? 0
        : model.EndedLevel + (model.EndedLevel == ended.NumLevels - 1 && model.EndedPoints >= ended.LastLevel.PointsToNextLevel ? 1 : 0);

    /// <summary>The last level is full.</summary>
    public bool IsMaxLevelAndPoints(AdventurePass pass) => Level >= pass.NumLevels - 1 && Points >= pass.LastLevel.PointsToNextLevel;
}

public sealed class AdventurePassController(AdventurePassModel model, DataMonitor monitor) : AdventurePassView(model)
{
    /// <summary>A new season begins from nothing.</summary>
    public void InitAdventurePass(AdventurePass pass)
    {
        if (PassId != pass.Id)
        {
            (Model.EndedPassId, Model.EndedLevel, Model.EndedPoints, Model.HasTasksOfEndedPass) = (PassId, Level, Points, HasPassId);
            (Model.PassId, Model.Level, Model.Points) = (pass.Id, 0, 0);
            monitor.SetChanged();
        }
        else if (Level >= pass.NumLevels)
        {
            // The season had more levels when they were reached.
            (Model.Level, Model.Points) = (pass.NumLevels - 1, pass.LastLevel.PointsToNextLevel);
            monitor.SetChanged();
        }
        else if (!IsMaxLevelAndPoints(pass))
        {
            EvaluateCurrentLevelAndPoints(pass);
        }
    }

    public void SetLevel(int level)
    {
        (Model.Level, Model.Points) = (level, 0);
        monitor.SetChanged();
        EventManager<AdventurePass.AdventurePassLevelUpdatedEvent>.Invoke(new(Level));
        EventManager<AdventurePass.AdventurePassPointsUpdatedEvent>.Invoke(new(Points));
    }

    public void SetTasksRenewed()
    {
        Model.HasTasksOfEndedPass = false;
        monitor.SetChanged();
    }

    /// <summary>True when a level was reached.</summary>
    public bool AddPoints(AdventurePass pass, int points)
    {
        if (IsMaxLevelAndPoints(pass))
        {
            return false;
        }

        Model.Points += points;
        monitor.SetChanged();
        return EvaluateCurrentLevelAndPoints(pass);
    }

    /// <summary>What is left over counts towards the next level; in the last one the points stay where they are full.</summary>
    private bool EvaluateCurrentLevelAndPoints(AdventurePass pass)
    {
        var isPassed = false;
        while (Points >= pass.GetLevel(Level).PointsToNextLevel)
        {
            isPassed = true;
            if (Level == pass.NumLevels - 1)
            {
                Model.Points = pass.LastLevel.PointsToNextLevel;
                break;
            }

            Model.Points -= pass.GetLevel(Level).PointsToNextLevel;
            Model.Level++;
        }

        if (isPassed)
        {
            monitor.SetChanged();
            EventManager<AdventurePass.AdventurePassLevelUpdatedEvent>.Invoke(new(Level));
        }

        EventManager<AdventurePass.AdventurePassPointsUpdatedEvent>.Invoke(new(Points));
        return isPassed;
    }
}
