namespace Skelmoor;

/// <summary>One league in the list of leagues, with its rewards. The player's own is highlighted and counts down the season.</summary>
public sealed class PVPLeaguesMenuPanel : Component
{
    public const float Width = 498, Height = 60;

    const string KeyPrefix = "gui.menu.pvp.leagues.panel.";

    /// <summary>The time left in the season; null if this isn't the player's league.</summary>
    Caption? timerText;
    DateTime seasonEndsAt;

    /// <summary>Whether the current period is the last of the season.</summary>
    bool isLastPeriod;

    /// <param name="seasonEnds">in Unix seconds, as is the end of the period</param>
    public void Init(int league, int currentLeague, int currentRank, int seasonEnds, int roomEnds)
    {
        bool isOwn = league == currentLeague;
        string othersColor = league < currentLeague ? "00000066" : "ffffff14";
        Object.Add(new ImageWithoutTexture { Color = Color.FromHex(isOwn ? "4f7d1a" : othersColor) });
        Object.AddIcon("league/league-" + league, TextAnchor.MiddleLeft, 38, 0, scale: 0.76f);

        string number = LeagueBadge.GetNumberText(league).ToLocalUpper();
        Object.AddCaption(number, TextAnchor.MiddleLeft, 78, 17, maxWidth: 110, size: 10, TextColorPalette.Title);
        Object.AddCaption(LeagueBadge.GetName(league), TextAnchor.MiddleLeft, 78, 1, maxWidth: 104, size: 15);

        if (isOwn)
        {
            timerText = Object.AddCaption("", TextAnchor.MiddleLeft, 78, -17, maxWidth: 102, size: 10);
            seasonEndsAt = DateTime.UnixEpoch.AddSeconds(seasonEnds);
            isLastPeriod = roomEnds > seasonEnds;
            ShowTimeLeft(ConfigAndDateLoader.BestKnownDate);
        }

        var rewards = PVPRewards.Instance;
        AddPrize("promotionReward", rewards.GetReward(PVPRewards.RewardType.CoolReward, league), 14);
        string seasonKey = isOwn ? "currentSeasonReward" : "seasonReward";
        AddPrize(seasonKey, rewards.GetReward(PVPRewards.RewardType.SeasonReward, league), -14);

        // The top league also raises the player's rank at the end of the season.
        if (league == PVPManager.TotalLeaguesCount)
            AddRank(currentRank + 1);
    }

    void AddPrize(string key, QuestReward prize, float y)
    {
        var strip = Object.AddRowStripe(TextAnchor.MiddleRight, -5, y, 268, 24);
        strip.AddSentence(Texts.Get(KeyPrefix + key), TextAnchor.MiddleLeft, 8, 0, paletteIndex: TextColorPalette.Note);
        strip.AddRect("reward", TextAnchor.MiddleRight, -8, 0, 0, 0).Object
            .Add(new RewardPanel { Style = RewardPanel.PanelStyle.Line }).Set(prize);
    }

    void AddRank(int rank)
    {
        const float x = 200;
        LeagueBadge.AddRankIcon(Object, rank, TextAnchor.MiddleLeft, x, 8, scale: 1);
        Object.AddCaption(Texts.GetUpper(KeyPrefix + "rank"), TextAnchor.MiddleCenter, x - Width / 2, -17, maxWidth: 52, size: 8);
    }

    protected override void OnEnable() => ConfigAndDateLoader.Instance.NTPDateChanged += ShowTimeLeft;

    protected override void OnDisable() => ConfigAndDateLoader.Instance.NTPDateChanged -= ShowTimeLeft;

    void ShowTimeLeft(DateTime now) =>
        timerText?.Text = Texts.FormatDuration(KeyPrefix + (isLastPeriod ? "seasonEnds" : "seasonTimer"), seasonEndsAt - now);
}
