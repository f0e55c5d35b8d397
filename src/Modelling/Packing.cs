namespace Bramblemane.Modelling;

/// <summary>Reads the game's entries while it is built, so that nobody who starts it waits for that.</summary>
internal static class Packing
{
    /// <summary>Answers the program's exit code; mistakes in writing are printed as a compiler would.</summary>
    public static int Pack(string contentFolder, string output)
    {
        var problems = new List<ContentProblem>();
        var files = ContentEntries.ReadFiles(contentFolder, problems).Where(file => !file.File.StartsWith("models/", StringComparison.Ordinal)).ToArray();
        foreach (var problem in problems)
        {
            Console.Error.WriteLine($"error: content/{problem}");
        }

        if (problems.Count > 0)
        {
            return 1;
        }

        ContentPack.Write(output, files);
        return 0;
    }
}
