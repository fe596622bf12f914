namespace Skelmoor;

/// <summary>Writes on a button that takes a reward. Whenever the button is shown again, it says the usual word.</summary>
public sealed class ClaimButton : Component
{
    public const string DefaultLocalizationKey = "gui.btn.claim";

    public required TextV2 ClaimLabel { get; init; }

    /// <summary>Adds a yellow button, as for all gifts.</summary>
    public static GreenButton Add(SceneObject parent, TextAnchor side, float x, float y, float width, float height, float size = 15)
    {
        var button = parent.AddYellowButton("", side, x, y, width, height, size);
        button.Object.Add(new ClaimButton { ClaimLabel = button.Text });
        return button;
    }

    protected override void OnCreate() => Object.GetOrAdd<OnClickSound>();

    protected override void OnEnable() => SetText(null);

    /// <param name="localizationKey">null is the usual word</param>
    public void SetText(string? localizationKey) =>
        ClaimLabel.Text = Texts.Get(string.IsNullOrEmpty(localizationKey) ? DefaultLocalizationKey : localizationKey);
}
