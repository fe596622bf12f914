using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Explains what the game stores, in which folders, and what leaves this machine with the current settings.</summary>
public sealed class PrivacyPolicyMenu : WindowMenu
{
    const float Width = 460, Height = 290, Margin = 14, Top = 22, TextMargin = 12, TextWidth = Width - 2 * Margin - 2 * TextMargin - 8;
    const string KeyPrefix = "privacy.page.";

    ScrollRect scroll = null!;
    TextV2 policyText = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -10, Width, Height);
        scroll = window.AddPaper(TextAnchor.UpperCenter, 0, -Top, Width - 2 * Margin, Height - Top - Margin - 2)
            .AddVerticalList(new Padding(TextMargin, 6, 6, 8));
        scroll.AddScrollbar();
        policyText = scroll.Content.Object.AddText(
            "", TextAnchor.UpperLeft, 0, 0, TextWidth, 0, BMFont.FontFamily.Arial10, size: 10, TextColorPalette.OnPaper);
        policyText.RichText = true;
        window.AddTitle(Texts.GetUpper("privacy"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    public override void Show()
    {
        base.Show();
        policyText.Text = string.Join("\n\n", GetParagraphs());

        float height = policyText.PreferredHeight;
        policyText.Rect.SizeDelta = new Vector2(TextWidth, height);
        scroll.Content.SizeDelta = new Vector2(0, height);
        scroll.Content.AnchoredPosition = Vector2.Zero;
    }

    internal static IEnumerable<string> GetParagraphs()
    {
        yield return Texts.Format(KeyPrefix + "progress", Highlight(DataFolder.Path));
        yield return Texts.Format(KeyPrefix + "services", Highlight(ServicesFolder.Path));
        yield return Texts.Get(KeyPrefix + "forget");

        if (SettingsFile.IsOn("time.ask"))
            yield return Texts.Format(KeyPrefix + "time", Highlight(SettingsFile.GetString("time.server")));

        string[] others = [.. ServiceHosts.RealAddresses.Distinct().Order(StringComparer.Ordinal)];
        if (others.Length == 0)
            yield return Texts.Get(KeyPrefix + "nobody");
        else
            yield return Texts.Format(KeyPrefix + "others", Highlight(string.Join('\n', others)));
    }

    static string Highlight(string name) => $"<c=b8352a>{name}</c>";
}
