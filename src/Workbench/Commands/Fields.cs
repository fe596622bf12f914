using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Lists the fields of the configuration as their readers declare them.</summary>
static class Fields
{
    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args.Length > 1)
            return null;

        var config = new ConfigFolder(new Sources(Check.ContentFolder, new Faults()));
        string prefix = args.FirstOrDefault("");
        var fields = ConfigCheck.LoadIntoGame(config).Report.Fields
            .Where(field => (field.Family + field.Name).StartsWith(prefix, StringComparison.OrdinalIgnoreCase)).ToArray();
        if (fields.Length == 0)
            throw new ToolException($"No field begins with \"{prefix}\".");

        foreach (var family in fields.GroupBy(field => field.Family))
        {
            Console.WriteLine($"[{family.Key}]");
            foreach (var field in family)
                Console.WriteLine($"  {field.Name,-36}{field}");
        }

        return 0;
    }
}
