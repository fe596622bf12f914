using System.Text.RegularExpressions;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>The tables of the configuration name one another in their comments. One that is gone is known by that.</summary>
static partial class TableCheck
{
    const string Folder = "config";

    public static void Run(Sources sources)
    {
        foreach (string file in sources.Files(Folder, "*.tsv"))
        {
            foreach (string named in Name().Matches(sources.Text(file)).Select(static it => $"{Folder}/{it.Value}").Distinct().Where(it => !sources.Has(it)))
                sources.Faults.Add(named, $"this file is missing, and {file} names it");
        }
    }

    [GeneratedRegex(@"[\w-]+\.tsv\b")]
    private static partial Regex Name();
}
