namespace Skelmoor;

/// <summary>Sets the label of a button that claims a reward. The default label returns whenever the button is shown again.</summary>
public sealed class ClaimButton : Component
{
    public const string DefaultLocalizationKey = "gui.btn.claim";

    public required TextV2 ClaimLabel { get; init; }

    /// <summary>Adds a yellow button, the colour for gifts.</summary>
    public static GreenButton Add(SceneObject parent, TextAnchor anchor, float x, float y, float width, float height, float size = 15)
    {
        var button = parent.AddYellowButton("", anchor, x, y, width, height, size);
        button.Object.Add(new ClaimButton { ClaimLabel = button.Text });
        return button;
    }

    protected override void OnCreate() => Object.GetOrAdd<OnClickSound>();

    protected override void OnEnable() => SetText(null);

    /// <param name="localizationKey">null for the default label</param>
    public void SetText(string? localizationKey) =>
        ClaimLabel.Text = Texts.Get(string.IsNullOrEmpty(localizationKey) ? DefaultLocalizationKey : localizationKey);
}
