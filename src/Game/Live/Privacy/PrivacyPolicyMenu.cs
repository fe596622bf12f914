using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Explains what the game stores, in which folders, and what leaves this machine with the current settings.</summary>
public sealed class PrivacyPolicyMenu : WindowMenu
{
    const float Width = 460, Height = 290, Rim = 14, Top = 22, Margin = 12, TextWidth = Width - 2 * Rim - 2 * Margin - 8;
    const string Keys = "privacy.page.";

    ScrollRect scroll = null!;
    TextV2 words = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -10, Width, Height);
        scroll = window.AddPaper(TextAnchor.UpperCenter, 0, -Top, Width - 2 * Rim, Height - Top - Rim - 2)
            .AddColumnView(new Padding(Margin, 6, 6, 8));
        scroll.AddScrollbar();
        words = scroll.Content.Object.AddText(
            "", BMFont.FontFamily.Arial10, 10, TextAnchor.UpperLeft, 0, 0, TextWidth, 0, TextColorPalette.OnPaper);
        words.RichText = true;
        window.AddTitle(Texts.Capitals("privacy"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    public override void Show()
    {
        base.Show();
        words.Text = string.Join("\n\n", Describe());
        float height = words.PreferredHeight;
        words.Rect.SizeDelta = new Vector2(TextWidth, height);
        scroll.Content.SizeDelta = new Vector2(0, height);
        scroll.Content.AnchoredPosition = Vector2.Zero;
    }

    internal static IEnumerable<string> Describe()
    {
        yield return Texts.Fill(Keys + "progress", Marked(DataFolder.Path));
        yield return Texts.Fill(Keys + "services", Marked(ServicesFolder.Path));
        yield return Texts.Get(Keys + "forget");
        if (SettingsFile.IsOn("time.ask"))
            yield return Texts.Fill(Keys + "time", Marked(SettingsFile.GetText("time.server")));
        string[] others = [.. ServiceHosts.RealAddresses.Distinct().Order(StringComparer.Ordinal)];
        yield return others.Length == 0 ? Texts.Get(Keys + "nobody") : Texts.Fill(Keys + "others", Marked(string.Join('\n', others)));
    }

    static string Marked(string name) => $"<c=b8352a>{name}</c>";
}
