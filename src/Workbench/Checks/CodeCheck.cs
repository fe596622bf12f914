using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>
/// Checks that every text, picture, sound and tune named in the game's code exists. If the code builds a name from parts, only its
/// beginning is compared.
/// </summary>
static partial class CodeCheck
{
    static readonly Lazy<string[]> literals = new(() => [.. ReadLiterals(typeof(Game).Assembly).Distinct()]);

    static readonly Type[] soundTypes = [typeof(SoundClip), typeof(SoundClip[]), typeof(SoundList)];

    /// <summary>The fields of all sound sets, which are named after their files.</summary>
    static IEnumerable<string> SoundNames
    {
        get
        {
            const BindingFlags all = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
            var sets = typeof(SoundSet).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(SoundSet)));
            var sounds = sets.SelectMany(type => type.GetFields(all)).Where(it => soundTypes.Contains(it.FieldType));
            return sounds.Select(it => it.Name).Where(name => name.StartsWith("sound", StringComparison.Ordinal)).Distinct();
        }
    }

    public static void Run(Sources sources, Translations texts)
    {
        CheckTexts(texts);
        CheckPictures(sources);
        CheckFiles(sources, "sounds", ".txt", SoundNames);
        CheckFiles(sources, "music", ".tune", AudioPlayer.TrackNames);
    }

    /// <summary>Whether the game's code contains exactly this string literal.</summary>
    public static bool HasLiteral(string text) => literals.Value.Contains(text);

    static void CheckTexts(Translations texts)
    {
        string[] keys = [.. texts.EnglishKeys];
        var firstWords = keys.Select(key => key.Split('.')[0]).ToHashSet();
        // the ids of features, such as "Feature.Seller", look like text keys
        firstWords.Remove(QuestRewardTokens.FeaturePrefix.TrimEnd('.'));

        var usedKeys = literals.Value.Where(it => TextKey().IsMatch(it) && firstWords.Contains(it.Split('.')[0]));
        foreach (string usedKey in usedKeys)
        {
            if (!Array.Exists(keys, key => key.StartsWith(usedKey, StringComparison.Ordinal)))
                texts.ReportMissing(usedKey, $"{usedKey} is missing, but the game shows it");
        }
    }

    static void CheckPictures(Sources sources)
    {
        string[] folders = sources.GetFolders(KitFolder.Folder);
        string[] pictures = [.. folders.SelectMany(folder => sources.GetFiles($"{KitFolder.Folder}/{folder}", "*.svg"))];
        var usedPictures = literals.Value.Where(it => PicturePath().IsMatch(it) && folders.Contains(it.Split('/')[0]));
        foreach (string usedPicture in usedPictures)
        {
            if (!Array.Exists(pictures, picture => picture.StartsWith($"{KitFolder.Folder}/{usedPicture}", StringComparison.Ordinal)))
                sources.Faults.Add($"{KitFolder.Folder}/{usedPicture}.svg", "this file is missing, but the game shows it");
        }
    }

    static void CheckFiles(Sources sources, string folder, string extension, IEnumerable<string> usedNames)
    {
        string[] neededFiles = [.. usedNames.Select(name => $"{folder}/{name}{extension}")];
        string[] existingFiles = sources.GetFiles(folder, "*" + extension);
        foreach (string missingFile in neededFiles.Except(existingFiles))
            sources.Faults.Add(missingFile, "this file is missing, but the game plays it");

        foreach (string unusedFile in existingFiles.Except(neededFiles))
        {
            string name = unusedFile[(folder.Length + 1)..];
            if (!HasKnownPrefix(name))
                sources.Faults.Add(unusedFile, "the game never plays this file");
        }
    }

    /// <summary>Whether the code builds this name from a prefix such as "soundBed" and a number.</summary>
    static bool HasKnownPrefix(string file) =>
        literals.Value.Any(it => SoundPrefix().IsMatch(it) && file.StartsWith(it, StringComparison.Ordinal));

    /// <summary>Returns all string literals in an assembly's code.</summary>
    static IEnumerable<string> ReadLiterals(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var reader = file.GetMetadataReader();
        // the handle 0 is always the empty string
        var first = reader.GetNextHandle(MetadataTokens.UserStringHandle(0));
        for (var handle = first; !handle.IsNil; handle = reader.GetNextHandle(handle))
            yield return reader.GetUserString(handle);
    }

    [GeneratedRegex("^sounds?[A-Z]")]
    private static partial Regex SoundPrefix();

    /// <summary>A text key, such as "unit.h_cop#1" or "notification.ShopBundleEnd.UnitBundle+StarterSale", or its beginning.</summary>
    [GeneratedRegex(@"^[A-Za-z]\w*(\.[\w+#]+)+\.?$")]
    private static partial Regex TextKey();

    /// <summary>The folder and name of a picture, such as "skinoffers/h_cop#1".</summary>
    [GeneratedRegex(@"^[\w-]+/[\w#-]+$")]
    private static partial Regex PicturePath();
}
