/*
 * Searches the whole text of each config table, not only its comments, for names ending in .tsv,
 * and reports those missing from that folder.
 */
using System.Text.RegularExpressions;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Checks that tables mentioned in the comments of other tables exist.</summary>
static partial class TableCheck
{
    const string Folder = "config";

    public static void Run(Sources sources)
    {
        var known = new HashSet<string>();
        foreach (string file in sources.GetFiles(Folder, "*.tsv"))
        {
            foreach (string name in Name().Matches(sources.ReadText(file)).Select(it => $"{Folder}/{it.Value}"))
            {
                // Add returns false for a known name, so a missing table is reported once, with
                // the first file that mentions it.
                if (known.Add(name) && !sources.Has(name))
                    sources.Faults.Add(name, $"this file is missing, but {file} mentions it");
            }
        }
    }

    [GeneratedRegex(@"[\w-]+\.tsv\b")]
    private static partial Regex Name();
}
