namespace Skelmoor;

/// <summary>A strip of paper with a tip for its screen.</summary>
public sealed class HintPanel : Component
{
    public const float AppearDuration = 0.1f;

    public required string HintContext { get; init; }
    public required TextV2 HintText { get; init; }

    public static HintPanel Add(SceneObject parent, string context, TextAnchor anchor, float x, float y, float width)
    {
        const float headingWidth = 56;
        var paper = parent.AddPaper(anchor, x, y, width, 34);
        paper.Add(new CanvasGroup { BlocksRaycasts = false });

        string heading = Texts.Get("gui.loading.notice");
        paper.AddPaperHeading(heading, TextAnchor.MiddleLeft, 12, 0, headingWidth - 16);

        var text = paper.AddSentence("", TextAnchor.MiddleLeft, headingWidth, 0.5f, width - headingWidth - 10, TextColorPalette.OnPaper);
        return paper.Add(new HintPanel { HintContext = context, HintText = text });
    }

    /// <summary>Shows a random tip, or hides the paper if there is none.</summary>
    /// <param name="context">its tips take precedence over the screen's general tips</param>
    /// <param name="mission">the screen's mission</param>
    public void ShowTip(string context, MissionInfo? mission)
    {
        string? key = TipsManager.Instance.GetTipId(context, mission) ?? TipsManager.Instance.GetTipId(HintContext, mission);
        Object.Active = key != null;
        if (key == null)
            return;

        HintText.Text = Texts.Get(key);

        var group = Object.Require<CanvasGroup>();
        group.Opacity = 0;
        group.TweenOpacity(1, AppearDuration);
    }
}
