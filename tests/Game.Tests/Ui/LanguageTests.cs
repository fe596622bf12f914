namespace Skelmoor.Tests;

public sealed class LanguageTests : HudTest
{
    /// <summary>Loads texts and fonts as at the start of the game.</summary>
    public LanguageTests()
    {
        LocalizationManager.Instance.Init();
        new SceneObject(nameof(Game)) { Persistent = true }.Add<Game>();
    }

    [Fact]
    public void Choosing_another_language_reloads_the_scene_in_it()
    {
        string newLanguage = "";
        // The scene of this test has no name.
        Scene.Register("", () => newLanguage = LocalizationManager.Instance.Get("language.name"));
        Scene.Register(SceneSwitcher.EmptyScene, () => { });

        var menu = Open();
        // German
        Tap(menu.Panels[2]);
        Frames(2);

        // A second choice is ignored.
        Tap(menu.Panels[1]);
        Frames(60);
        Assert.Equal(("Deutsch", Language.German), (newLanguage, LocalizationManager.Instance.CurrentLanguage));
    }

    [Theory]
    [InlineData("Driver", "Fahrer")]
    [InlineData("Dot", "Dot")]
    public void Another_language_only_translates_the_name_of_a_player_who_has_not_chosen_one(string name, string newName)
    {
        Scene.Register("", () => { });
        Scene.Register(SceneSwitcher.EmptyScene, () => { });
        Settings.Instance.PlayerName = name;

        // German
        Tap(Open().Panels[2]);
        Frames(60);
        Assert.Equal(newName, Settings.Instance.PlayerName);
    }

    [Fact]
    public void The_list_of_languages_is_built_once_and_shows_each_in_its_own_font()
    {
        // Japanese is missing if the game was built on a machine without a typeface for it
        var (language, name, script) = FontsController.CanShow(LanguageCode.ja)
            ? (LanguageCode.ja, "日本語", "Ja") : (LanguageCode.ru, "Русский", "Eu");

        var menu = Open();
        var panel = menu.Panels.Single(it => it.LanguageCode == language);
        Assert.Equal((name, script + ".Arial10.bmfont"), (panel.TextLanguage.Text, panel.TextLanguage.Font!.Name));

        int count = menu.Panels.Count;
        // the current language, so nothing is reloaded
        Tap(menu.Panels[0]);
        Frames(1);
        Assert.False(menu.IsShowing);
        Assert.Equal("Eu.Arial10.bmfont", panel.TextLanguage.Font.Name);
        Assert.Equal(count, Open().Panels.Count);
    }

    LanguageSelectMenu Open()
    {
        var menu = Menus.Present<LanguageSelectMenu>(it => it.Init(), MenuManager.PresentMenuOptions.RequestedByPlayer)!;
        Frames(3);
        return menu;
    }
}
