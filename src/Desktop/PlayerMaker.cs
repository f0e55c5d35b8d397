/*
 * Looks the player up by name, starts the making and steps the game until the callback reports or
 * the time is up; an unknown name answers 2, a failure or silence 1.
 */
using Bramblemane.Engine;
using Bramblemane.Game;

namespace Bramblemane.Desktop;

/// <summary>Turns a profile into that of a player who has come far already.</summary>
internal static class PlayerMaker
{
    private const int MostSeconds = 30;

    /// <summary>Answers the program's exit code.</summary>
    public static int Make(string name)
    {
        if (Assets.Find<SavedPlayer>(name) is not { } player)
        {
            Console.Error.WriteLine($"There is no such player. There are: {string.Join(", ", Assets.AllOf<SavedPlayer>().Select(known => known.Name))}.");
            return 2;
        }

        StepLoop.Step();
        StepLoop.Step();
        // Null means no answer yet, which keeps the loop going; false ends it at once, yet is
        // reported just like a timeout.
        bool? isMade = null;
        player.Make(success => isMade = success);
        var last = Clock.RealTime + MostSeconds;
        while (isMade is null && Clock.RealTime < last)
        {
            StepLoop.Step();
        }

        Console.WriteLine(isMade == true ? $"{Profile.Folder} belongs to {name} now." : "The server did not answer.");
        return isMade == true ? 0 : 1;
    }
}
