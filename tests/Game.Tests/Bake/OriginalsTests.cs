using Skelmoor.Bake;

namespace Skelmoor.Tests;

/// <summary>How translations are found whose English text has changed.</summary>
public sealed class OriginalsTests : IDisposable
{
    const string OriginalsFile = "texts/originals.txt";

    readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;

    public OriginalsTests()
    {
        foreach (string language in Translations.LanguageCodes)
            Directory.CreateDirectory(Path.Combine(folder, "texts", language));

        Write("texts/en/menu.txt", "yes = Yes\nno = No\n");
        Write("texts/fr/menu.txt", "yes = Oui\nno = Non\n");
        Write("texts/de/menu.txt", "yes = Ja\nno = Nein\n");
        // saves from which English texts these translations were made
        AssertOutdated();
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    void Write(string file, string text) => File.WriteAllText(Path.Combine(folder, file), text);

    string Read(string file) => File.ReadAllText(Path.Combine(folder, file));

    /// <summary>
    /// Checks both translations and saves the originals, as the workbench does. Asserts which texts are reported as outdated.
    /// </summary>
    void AssertOutdated(params string[] expected)
    {
        var sources = new Sources(folder, new Faults());
        var translations = new Translations(sources);
        translations.Check("fr");
        translations.Check("de");
        translations.SaveOriginals(folder);
        Assert.Equal(expected, sources.Faults.Sorted.Select(it => $"{it.File}: {it.Reason}"));
    }

    [Fact]
    public void A_translation_is_outdated_until_it_changes_or_is_confirmed()
    {
        const string french = "texts/fr/menu.txt: line 1: yes is outdated: the English text is now \"Yes, please\"";
        Write("texts/en/menu.txt", "yes = Yes, please\nno = No\n");
        AssertOutdated("texts/de/menu.txt: line 1: yes is outdated: the English text is now \"Yes, please\"", french);

        Write("texts/de/menu.txt", "yes = Ja, bitte\nno = Nein\n");
        AssertOutdated(french);

        var translations = new Translations(new Sources(folder, new Faults()));
        // one in each language; the German one was up to date already
        Assert.Equal(2, translations.MarkUpToDate(["yes"]));
        translations.SaveOriginals(folder);
        AssertOutdated();
    }

    [Fact]
    public void A_file_merged_from_two_branches_keeps_the_entries_of_both()
    {
        string before = Read(OriginalsFile);
        Write("texts/en/menu.txt", "yes = Aye\nno = No\n");
        Write("texts/fr/menu.txt", "yes = Ouais\nno = Non\n");
        Write("texts/de/menu.txt", "yes = Jo\nno = Nein\n");
        AssertOutdated();

        // as after a merge, the file has old and new entries
        Write(OriginalsFile, before + Read(OriginalsFile));
        AssertOutdated();

        Write("texts/en/menu.txt", "yes = Aye\nno = Nay\n");
        AssertOutdated("texts/de/menu.txt: line 2: no is outdated: the English text is now \"Nay\"",
            "texts/fr/menu.txt: line 2: no is outdated: the English text is now \"Nay\"");
    }
}
