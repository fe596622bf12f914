namespace Skelmoor;

/// <summary>
/// One entry of a table of players: place, rank sign, name and score. Shown as a row, or as a step of the <see cref="Podium"/>.
/// </summary>
public sealed class LeaderboardRow : Component
{
    public const float Height = 20, PrizeHeight = 31;

    static readonly Color oddColor = Color.FromHex("0000004c"), evenColor = Color.FromHex("00000073"), ownColor = Color.FromHex("4f7d1a");

    readonly Caption score;
    readonly SceneObject place;

    /// <param name="Place">from 1; 0 if not yet known, negative if there is none</param>
    /// <param name="Score">null if unknown</param>
    public sealed record Entry(int Place, string Nick, int? Score, int Rank = 0, bool IsMe = false);

    /// <param name="place">holds the number or the crown</param>
    internal LeaderboardRow(Entry entry, SceneObject place, Caption score, Image icon)
    {
        this.place = place;
        this.score = score;
        Icon = icon;
        ShownEntry = entry;

        // These setters also show the values.
        Place = entry.Place;
        Score = entry.Score;
    }

    public Entry ShownEntry { get; private set; }

    /// <summary>The icon of what is counted, after the score.</summary>
    public Image Icon { get; }

    public int Place
    {
        get => ShownEntry.Place;
        set
        {
            ShownEntry = ShownEntry with { Place = value };
            place.DestroyChildren();

            if (value == 1)
            {
                place.AddIcon("league/crown", TextAnchor.MiddleCenter, 0, 0, scale: 0.85f);
                return;
            }

            string number = value switch
            {
                > 0 => $"{value}",
                0 => "...",
                _ => "-",
            };
            place.AddCaption(number, TextAnchor.MiddleCenter, 0, 0, maxWidth: 26, size: 10, TextColorPalette.Title);
        }
    }

    public int? Score
    {
        get => ShownEntry.Score;
        set
        {
            ShownEntry = ShownEntry with { Score = value };
            score.Text = value?.ToString() ?? "?";
        }
    }

    /// <param name="icon">the icon of what is counted</param>
    /// <param name="top">distance from the parent's upper edge</param>
    /// <param name="endWidth">width to leave free at the right end</param>
    /// <param name="noteWidth">width to leave free between name and score</param>
    public static LeaderboardRow Add(
        SceneObject list, Entry entry, string icon, float top, float width, float endWidth = 0, float noteWidth = 0)
    {
        var row = list.AddRect("place", TextAnchor.UpperCenter, 0, -top, width, Height).Object;
        var stripe = entry.Place % 2 == 0 ? evenColor : oddColor;
        row.Add(new ImageWithoutTexture { Color = entry.IsMe ? ownColor : stripe });
        LeagueBadge.AddRankIcon(row, entry.Rank, TextAnchor.MiddleLeft, 38, 0, scale: 0.58f);

        const float scoreWidth = 58;
        float left = 50;
        if (entry.IsMe)
            left = AddOwnPortrait(row, entry.Rank > 0 ? 50 : 28);

        float nameWidth = width - left - noteWidth - scoreWidth - endWidth;
        row.AddCaption(entry.Nick, TextAnchor.MiddleLeft, left, 0, nameWidth, size: 10);

        return row.Add(new LeaderboardRow(
            entry,
            row.AddRect("number", TextAnchor.MiddleLeft, 15, 0, 0, 0).Object,
            row.AddCaption("", TextAnchor.MiddleRight, -endWidth - 23, 0, maxWidth: 34, size: 10),
            row.AddFittedImage(Assets.GetSprite(icon), TextAnchor.MiddleRight, -endWidth - 13, 0, size: 18)));
    }

    /// <returns>x at which the name begins</returns>
    static float AddOwnPortrait(SceneObject row, float left)
    {
        const float size = 22;
        // The cap may overlap the row's upper edge.
        var frame = row.AddRect("face", TextAnchor.LowerLeft, left, 0.5f, size, size + 4).Object;
        frame.Add<ClipRect>();
        Podium.AddFigure(frame, Figures.Get("driver"), TextAnchor.LowerCenter, 0, -12.5f, scale: 0.76f);
        return left + size;
    }

    /// <summary>Adds a row that shows the reward for the places below it.</summary>
    public static void AddPrize(SceneObject list, string heading, QuestReward prize, float top, float width)
    {
        var row = list.AddRect("prize", TextAnchor.UpperCenter, 0, -top, width, PrizeHeight).Object;
        AddReward(row, prize, TextAnchor.MiddleRight, -6, 0, width * 0.6f);
        row.AddCaption(heading.ToLocalUpper(), TextAnchor.MiddleLeft, 6, 0, width * 0.4f, size: 12, TextColorPalette.Title);
    }

    /// <summary>Adds a reward, scaled down to fit the width.</summary>
    internal static void AddReward(SceneObject parent, QuestReward prize, TextAnchor anchor, float x, float y, float maxWidth)
    {
        var container = parent.AddRect("reward", anchor, x, y, 0, 0).Object;
        container.Add(new RewardPanel { Style = RewardPanel.PanelStyle.Lit }).SetAndExplain(prize);
        float fittingScale = maxWidth / Math.Max(1, container.Rect.PreferredWidth);
        container.Scale = new Vector2(Math.Min(1, fittingScale));
    }
}
