using System.Text.RegularExpressions;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Checks that the tables named in other tables' comments are there.</summary>
static partial class TableCheck
{
    const string Folder = "config";

    public static void Run(Sources sources)
    {
        var named = sources.Files(Folder, "*.tsv")
            .SelectMany(file => Name().Matches(sources.Text(file)), static (file, name) => (File: file, Name: $"{Folder}/{name.Value}"));
        foreach (var (file, missing) in named.DistinctBy(static it => it.Name).Where(it => !sources.Has(it.Name)))
            sources.Faults.Add(missing, $"this file is missing, and {file} names it");
    }

    [GeneratedRegex(@"[\w-]+\.tsv\b")]
    private static partial Regex Name();
}
