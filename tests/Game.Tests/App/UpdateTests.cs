namespace Skelmoor.Tests;

/// <summary>A folder into which the player has unpacked a newer version over the old one.</summary>
public sealed class UpdateTests : SaveTest
{
    static readonly string[] startFiles = [BakedFiles.Pictures, BakedFiles.Figures];

    readonly string originalFolder = Assets.Folder;

    public override void Dispose()
    {
        Assets.Load(originalFolder);
        base.Dispose();
    }

    /// <summary>Loads the content from a folder that has one file of the new version and one that only the old version had.</summary>
    void LoadUpdated(string newFile, string oldFile)
    {
        foreach (string file in startFiles)
            File.Copy(Path.Combine(originalFolder, file), GetPath(file));

        foreach (string file in new[] { newFile, oldFile })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(GetPath(file))!);
            File.WriteAllText(GetPath(file), "{}");
        }

        var lines = startFiles.Append(newFile).Select(file => ContentManifest.FormatLine(file, File.ReadAllBytes(GetPath(file))));
        File.WriteAllLines(GetPath(ContentManifest.File), lines);
        Assets.Load(GetPath(""));
    }

    [Fact]
    public void What_the_old_version_has_left_behind_is_ignored()
    {
        LoadUpdated(newFile: "sounds/step#1.qoa", oldFile: "sounds/step#2.qoa");
        Assert.Equal((true, false), (Assets.HasFile("sounds/step#1.qoa"), Assets.HasFile("sounds/step#2.qoa")));
    }

    /// <summary>Windows can't replace the program while it is running.</summary>
    [Fact]
    public void An_old_program_that_cant_read_the_new_configuration_reports_a_damaged_installation()
    {
        LoadUpdated(newFile: WebConfigLoader.DefaultConfigFile, oldFile: "config/old.json");
        new SceneObject("game").Add<Game>();
        new WebConfigLoader().ApplyConfig((_, _) => { });
        Frames(2);
        Assert.IsType<DamagedFileException>(TakeError());
        ClearErrorLines();
    }
}
