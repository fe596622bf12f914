/*
 * Builds the profile window in code and keeps its controls in fields. Build creates the window,
 * fills it through AddProfile, AddSwitches and AddButtons, and finally adds an overlay for
 * renaming. ShowEditing switches between showing and typing the name: the overlay is active only
 * during typing, and a click on it confirms the name. AddProfile must run before the overlay is
 * made, because the overlay's button is bound to the text field created there.
 */
namespace Skelmoor;

/// <summary>The profile with photo, name and rank on the left, the switches on the right, and a row of buttons below.</summary>
public sealed partial class ProfileMenu
{
    /// <summary>
    /// The sizes depend on each other. Across, 430 less two margins of 14 and panels of 232 and 162
    /// leaves a gap of 8. Down, the panels end at 22 + 192 = 214, and the button row starts at 286
    /// - 17 - 46 = 223.
    /// </summary>
    const float Width = 430, Height = 286, Margin = 14, Top = 22;
    const float ProfileWidth = 232, SwitchesWidth = 162, PanelHeight = 192, RowHeight = 46;

    /// <summary>
    /// These fields are null until Build has run.
    /// </summary>
    TextField playerName = null!;
    SceneObject buttonEdit = null!;
    SceneObject renameBar = null!;
    SceneObject buttonScreenLock = null!;
    SwitchButton soundToggle = null!;
    SwitchButton musicToggle = null!;
    SwitchButton tipsToggle = null!;
    SwitchButton fullScreenToggle = null!;
    GreenButton buttonOk = null!;

    /// <summary>Opens the developer menu; null in the players' version of the game.</summary>
    public static Action? OpenDeveloperMenu { get; set; }

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        AddProfile(window.AddRaisedPanel(TextAnchor.UpperLeft, Margin, -Top, ProfileWidth, PanelHeight));
        AddSwitches(window.AddSunkenPanel(TextAnchor.UpperRight, -Margin, -Top, SwitchesWidth, PanelHeight));
        AddButtons(window);

        // The action is read once, here, so it must be set before the menu is built; setting it
        // later adds no button.
        if (OpenDeveloperMenu != null)
            window.AddRedButton("DEV", TextAnchor.UpperLeft, 4, 14, 54, 30, size: 12).Clicked = OpenDeveloperMenu;

        window.AddTitle(Texts.GetUpper("gui.settingsmenu.title"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;

        // Stretched over the menu's own object and not placed in the window, so that a click
        // beside the window ends the typing too.
        buttonScreenLock = Object.AddStretched("rename overlay").Object;
        buttonScreenLock.Add<RaycastableGraphic>();
        buttonScreenLock.Add(new Button { Clicked = playerName.Confirm });
        // Comes last because it touches the edit icon, the typing note and the overlay, which must
        // all exist by now.
        ShowEditing(false);
    }

    void AddProfile(SceneObject panel)
    {
        // The photo ends at 9 + 76 = 85, so the text starts 7 further right and is 232 - 92 - 10 =
        // 130 wide.
        const float left = 92, nameWidth = ProfileWidth - left - 10;
        var photo = panel.AddSunkenPanel(TextAnchor.UpperLeft, 9, -9, 76, 124).AddStretched("photo", new Padding(2)).Object;
        photo.Add<ClipRect>();
        photo.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleCenter, 0, 4, scale: 1.2f);

        // The enlarged figure hangs from a point 30 below the photo's lower edge; the photo's
        // ClipRect cuts off what sticks out.
        var driver = photo.AddRect("driver", TextAnchor.LowerCenter, -2, -30, 0, 0).Object;
        driver.Scale = new Vector2(2.5f);
        driver.Add(new Animator { Figure = Figures.Get("driver") });
        driver.Add<FigureRenderer>();

        panel.AddCaption(
            Texts.GetUpper("gui.settingsmenu.name"), TextAnchor.UpperLeft, left, -19, nameWidth, size: 12, TextColorPalette.Title);
        // The whole field starts the editing, not just the icon. The label is 38 narrower than the
        // field, which keeps a long name clear of the icon at the right.
        var field = panel.AddSunkenPanel(TextAnchor.UpperLeft, left, -30, nameWidth, 32);
        field.Add(new Button { Clicked = EditName });
        var label = field.AddCaption("", TextAnchor.MiddleLeft, 8, 0, nameWidth - 38, size: 15);
        playerName = field.Add(new TextField { Label = label, MaxLength = MaxNameLength });
        buttonEdit = field.AddIcon("icons/menu_edit", TextAnchor.MiddleRight, -15, 0, scale: 0.8f).Object;
        renameBar = panel.AddSentence(Texts.Get("gui.settingsmenu.typing"),
            TextAnchor.UpperLeft, left, -66, nameWidth, TextColorPalette.Note).Object;
        ExperienceBar.Add(panel, TextAnchor.LowerLeft, 42, 16, ProfileWidth - 54);
    }

    void AddSwitches(SceneObject tray)
    {
        soundToggle = AddSwitch(row: 0, "soundCaption", "menu_sound", DeviceSettings.SetSoundOn);
        musicToggle =
            AddSwitch(row: 1, "musicCaption", "menu_music", isOn => DeviceSettings.SetMusicOn(isOn, AudioPlayer.MusicTrack.Menu));
        tipsToggle = AddSwitch(row: 2, "tipsCaption", "menu_quests", SetTipsOn);
        // The switch's new value is ignored and the window simply flips, so the switch has to
        // match the window's state beforehand.
        fullScreenToggle = AddSwitch(row: 3, "fullScreenCaption", "menu_screen", _ => Window.ToggleFullScreen());

        SwitchButton AddSwitch(int row, string caption, string icon, Action<bool> onSwitched)
        {
            string name = Texts.GetUpper("gui.settingsmenu." + caption);
            // Rows are 47 apart, from -29 for row 0 to -170 for row 3, which still fits the
            // panel's height of 192.
            var button = tray.AddSwitch(name, "icons/" + icon, TextAnchor.UpperLeft, 28, -29 - row * 47);
            button.Switched += onSwitched;
            return button;
        }
    }

    void AddButtons(SceneObject window)
    {
        // As wide as the switches' panel and with the same right margin, so it lines up below it.
        buttonOk =
            window.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerRight, -Margin, Margin + 3, SwitchesWidth, RowHeight, size: 20);
        buttonOk.Clicked = RaiseMenuClosed;

        var row = window.AddRect("links", TextAnchor.LowerLeft, Margin, Margin + 3, ProfileWidth, RowHeight).Object;
        row.Add(new HorizontalLayout { Spacing = 2, ChildAlignment = TextAnchor.MiddleLeft });
        // Init fills the language list on the first opening and scrolls it to the top on later
        // ones.
        AddLink(row, "gui.settingsmenu.language", () =>
            MenuManager.Instance.Present<LanguageSelectMenu>(menu => menu.Init()));

        if (AchievementService.Instance.IsFeatureEnabled)
            AddLink(row, "achievements", () => AchievementService.Instance.Show());

        AddLink(row, "Restore.Purchases", TessikIAPManager.Instance.OnRestore);
        AddLink(row, "privacy", PublisherPages.OpenPrivacyURL);
    }

    /// <summary>
    /// The position is 0, 0 because the row's HorizontalLayout places the buttons in the order they
    /// are added; a link that is left out leaves no gap.
    /// </summary>
    static void AddLink(SceneObject row, string textKey, Action onClicked) =>
        row.AddBlueButton(Texts.GetUpper(textKey), TextAnchor.MiddleLeft, 0, 0, 76, 38, size: 11).Clicked = onClicked;

    void ShowEditing(bool isEditing)
    {
        buttonEdit.Active = !isEditing;
        buttonScreenLock.Active = isEditing;
        renameBar.Active = isEditing;
    }
}
