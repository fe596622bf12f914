namespace Skelmoor;

/// <summary>The large XP bar, with the player's rank, his XP and the XP needed for the next rank.</summary>
public sealed class ExperienceBar : Component
{
    const float Height = 17;

    FillBar expBarFill = null!;
    TextV2 rankTxt = null!;
    TextV2 textDesc = null!;

    /// <summary>Whether only the owner changes the bar; otherwise it follows the player's XP. Must be set before the first frame.</summary>
    public bool ManualUpdate { get; set; }

    static RankStorage Ranks => RankStorage.Instance;

    /// <summary>Adds the bar. Its badge extends to the left, and its title is above.</summary>
    public static ExperienceBar Add(SceneObject parent, TextAnchor anchor, float x, float y, float width)
    {
        var bar = parent.AddBar("xp", "", anchor, x, y, width, Height);
        var badge = bar.Object.AddIcon("ui/badge-rank", TextAnchor.MiddleLeft, -14, 0, scale: 1.12f).Object;
        return bar.Object.Add(new ExperienceBar
        {
            expBarFill = bar,
            rankTxt = badge.AddCaption("", TextAnchor.MiddleCenter, 0, 0.5f, maxWidth: 20, size: 15),
            textDesc = bar.Object.AddSentence("", TextAnchor.UpperLeft, 10, 7),
        });
    }

    protected override void OnStart()
    {
        textDesc.Text = Texts.Get("gui.bar.experience.desc");
        if (ManualUpdate)
            return;

        Ranks.ExpGained += OnExpGained;
        Refresh();
    }

    protected override void OnDestroy() => Ranks.ExpGained -= OnExpGained;

    public void Set(int playerLevel, float percentToNextRank)
    {
        rankTxt.Text = $"{playerLevel}";
        expBarFill.Value = percentToNextRank;
        expBarFill.Label.Text = Ranks.Progress;
    }

    void OnExpGained(int current, int delta) => Refresh();

    void Refresh() => Set(Ranks.PlayerLevel, Ranks.PlayerExpPercentToNextRank);
}
