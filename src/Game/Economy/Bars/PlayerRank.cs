namespace Skelmoor;

/// <summary>The player's rank on a badge, with a progress bar towards the next rank.</summary>
public sealed class PlayerRank : Component
{
    const float Width = 104, Height = 13;

    /// <summary>The share of the bar that is hidden by the badge.</summary>
    const float HiddenFraction = 0.2f;

    BarFillingEffect gainedBg = null!;
    GreenButton rankBtn = null!;
    TextV2 exp = null!;
    Image notificationImg = null!;

    public event Action Clicked = delegate { };

    /// <summary>The badge, where flying XP land.</summary>
    public Image Icon => rankBtn.Image!;

    static RankStorage Ranks => RankStorage.Instance;

    /// <summary>Adds badge and bar at the parent's upper left corner; the badge is centred on (x, y).</summary>
    public static PlayerRank Add(SceneObject parent, float x, float y)
    {
        var root = parent.AddRect("rank", TextAnchor.UpperLeft, x, y + Height / 2, Width, Height).Object;
        var bar = root.AddBar("xp", "", TextAnchor.MiddleLeft, 0, 0, Width, Height, size: 8);
        bar.Label.Rect.AnchoredPosition = new Vector2(Width * HiddenFraction / 2, 0);

        var badge = root.AddIcon("ui/badge-rank", TextAnchor.MiddleLeft, 2, -0.5f, scale: 1.12f);
        badge.IsRaycastTarget = true;

        var face = badge.Object.AddStretched("face");
        var number = face.Object.AddCaption("", TextAnchor.MiddleCenter, 0, 0.5f, maxWidth: 20, size: 15);
        var rank = root.Add(new PlayerRank
        {
            gainedBg = bar.Object.Add(new BarFillingEffect { Target = bar }),
            rankBtn = badge.Object.Add(new GreenButton { TransformToMove = face, Text = number }),
            exp = bar.Label,
            notificationImg = badge.Object.AddNewMark(TextAnchor.UpperRight, -8, -9, scale: 0.72f),
        });
        rank.SetNotificationImgActive(false);

        return rank;
    }

    protected override void OnCreate()
    {
        rankBtn.Clicked = () => Clicked();
        Ranks.ExpGained += OnExpGained;
        // At a new rank, the bar fills up and starts again instead of shrinking.
        gainedBg.RestrictMovement(canDecrease: false, canIncrease: true);
        Refresh();
    }

    protected override void OnDestroy() => Ranks.ExpGained -= OnExpGained;

    public void Refresh()
    {
        rankBtn.Text.Text = $"{Ranks.PlayerLevel}";
        exp.Text = Ranks.Progress;
        gainedBg.SetValue(HiddenFraction + (1 - HiddenFraction) * Ranks.PlayerExpPercentToNextRank);
    }

    public void SetNotificationImgActive(bool isActive) => notificationImg.Object.Active = isActive;

    void OnExpGained(int current, int delta) => Refresh();
}
