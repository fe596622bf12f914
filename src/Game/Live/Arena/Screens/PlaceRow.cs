namespace Skelmoor;

/// <summary>One line of a table of drivers: place, rank sign, name and score.</summary>
public sealed class PlaceRow : Component
{
    public const float Height = 20;

    static readonly Color even = Color.FromHex("0000004c"), odd = Color.FromHex("00000073"), own = Color.FromHex("4f7d1a");

    Caption score = null!;
    SceneObject place = null!;

    /// <param name="Place">from 1; 0 isn't known yet, and less is none</param>
    /// <param name="Score">none is unknown</param>
    public sealed record Entry(int Place, string Nick, int? Score, int Rank = 0, bool IsMe = false);

    public Entry Shown { get; private set; } = null!;

    /// <summary>What is counted, after the score.</summary>
    public Image Sign { get; private set; } = null!;

    public int Place
    {
        get => Shown.Place;
        set
        {
            Shown = Shown with { Place = value };
            place.DestroyChildren();
            if (value == 1)
                place.AddIcon("league/crown", TextAnchor.MiddleCenter, 0, 0, 0.85f);
            else
                place.AddCaption(value > 0 ? $"{value}" : value == 0 ? "..." : "-", 10, 26, TextAnchor.MiddleCenter, 0, 0, TextColorPalette.Title);
        }
    }

    public int? Score
    {
        get => Shown.Score;
        set
        {
            Shown = Shown with { Score = value };
            score.Text = value?.ToString() ?? "?";
        }
    }

    /// <param name="top">units below the parent's upper edge</param>
    /// <param name="spare">room at the right end that stays free</param>
    /// <param name="note">room before the score that the name leaves free</param>
    public static PlaceRow Add(SceneObject list, Entry entry, string sign, float top, float width, float spare = 0, float note = 0)
    {
        var line = list.AddRect("place", TextAnchor.UpperCenter, 0, -top, width, Height).Object;
        line.Add(new ImageWithoutTexture { Color = entry.IsMe ? own : entry.Place % 2 == 0 ? odd : even });
        LeagueBadge.AddRankSign(line, entry.Rank, TextAnchor.MiddleLeft, 38, 0, 0.58f);
        line.AddCaption(entry.Nick, 10, width - spare - note - 108, TextAnchor.MiddleLeft, 50, 0);
        var row = new PlaceRow
        {
            Shown = entry,
            place = line.AddRect("number", TextAnchor.MiddleLeft, 15, 0, 0, 0).Object,
            Sign = line.AddFitted(Assets.GetSprite(sign), TextAnchor.MiddleRight, -spare - 13, 0, 18),
            score = line.AddCaption("", 10, 34, TextAnchor.MiddleRight, -spare - 23, 0),
        };
        (row.Place, row.Score) = (entry.Place, entry.Score);
        return line.Add(row);
    }

    /// <summary>A line between the places, which says what those below it will get.</summary>
    public static void AddPrize(SceneObject list, string heading, QuestReward prize, float top, float width)
    {
        var line = list.AddRect("prize", TextAnchor.UpperCenter, 0, -top, width, Height).Object;
        var place = line.AddRect("reward", TextAnchor.MiddleRight, -8, 0, 0, 0).Object;
        place.Add(new RewardPanel { Style = RewardPanel.Look.Line }).SetAndExplain(prize);
        line.AddCaption(heading.ToCapitals(), 10, width * 0.4f, TextAnchor.MiddleLeft, 6, 0, TextColorPalette.Title);
    }
}
