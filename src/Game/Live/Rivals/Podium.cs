namespace Skelmoor;

/// <summary>Shows the top three players above a table, as people on steps. Each step has room for a button or a prize.</summary>
public static class Podium
{
    public const int PlaceCount = 3;

    const float TextHeight = 29, PersonScale = 1.2f, PersonHeight = 62;

    /// <summary>The height of each place's step above the third.</summary>
    static readonly float[] stepHeights = [13, 6, 0];

    static readonly Color[] goldColors = [Color.FromHex("c4851d"), Color.FromHex("ffe27a"), Color.FromHex("fff0cb")];
    static readonly Color[] ownColors = [Color.FromHex("4f7d1a"), Color.FromHex("b4e04e"), Color.FromHex("d9ff7a")];
    static readonly Color winnerLightColor = Color.FromHex("ffd98a"), lightColor = Color.FromHex("7fb4d0");
    static readonly Color plateColor = Color.FromHex("2a2136");

    /// <param name="footHeight">height to reserve below the names</param>
    public static float GetHeight(float footHeight) => footHeight + TextHeight + stepHeights[0] + PersonHeight;

    /// <summary>
    /// Returns the most expensive of a player's people. If none is known, picks one that is always the same for this name.
    /// </summary>
    public static SkinnedCreature GetChampion(string nick, params IEnumerable<SkinnedCreature> crew)
    {
        var units = UnitsManager.Instance;
        var known = crew.Where(it => UnitsManager.IsCollectableHumanPerson(it.CreatureType) && units.IsKnownUnit(it.CreatureType)).ToList();
        if (known.Count > 0)
            return known.MaxBy(it => units.GetTemplateUnitCost(it.CreatureType).Amount);

        var people = units.CollectableHumanPeople.ToList();
        int index = nick.Sum(letter => letter) % people.Count;
        return new SkinnedCreature(people[index].UnitId, Skin: 0);
    }

    /// <summary>Adds the step of one of the top three, with a person on it.</summary>
    /// <param name="podium">as wide as the table</param>
    /// <param name="champion">the person to show; the player himself is always shown as the driver</param>
    /// <param name="icon">the icon of what is counted</param>
    /// <param name="noteWidth">width for a note before the score</param>
    /// <returns>the player's entry in the table, and the foot of his step</returns>
    public static (LeaderboardRow Row, SceneObject Foot) AddPlace(
        SceneObject podium, LeaderboardRow.Entry entry, SkinnedCreature champion, string icon, float footHeight, float noteWidth = 0)
    {
        float width = podium.Rect.Size.X / PlaceCount;
        float top = footHeight + TextHeight + stepHeights[entry.Place - 1];
        float x = entry.Place switch { 1 => 0, 2 => -width, _ => width };
        var column = podium.AddRect("place", TextAnchor.LowerCenter, x, 0, width, top + PersonHeight).Object;
        column.Add<RaycastableGraphic>();

        bool isWinner = entry.Place == 1;
        column.AddLight(isWinner ? winnerLightColor : lightColor, TextAnchor.LowerCenter, 0, top + 24, isWinner ? 1.15f : 0.8f);

        var step = column.AddRaisedPanel(TextAnchor.LowerCenter, 0, 1, width - 3, top - 1);
        if (entry.IsMe || isWinner)
            step.Add<ReplaceImageColors>().SetColors(entry.IsMe ? ownColors : goldColors);

        AddPerson(column, entry.IsMe ? Figures.Get("driver") : Portrait.GetFigure(champion), top);
        LeagueBadge.AddRankIcon(column, entry.Rank, TextAnchor.LowerRight, -14, top + 13, scale: 0.7f);

        var number = column.AddRect("number", TextAnchor.LowerLeft, 15, top + 13, 0, 0).Object;
        number.Scale = new Vector2(1.6f);

        var plate = step.AddRowStripe(TextAnchor.LowerCenter, 0, footHeight - 1, width - 8, 16).Require<Image>();
        plate.IsRaycastTarget = false;
        plate.Mix = plateColor;
        step.AddCaption(entry.Nick, TextAnchor.LowerCenter, 0, footHeight + 20, width - 13, size: 10);

        float center = (width - 3 - noteWidth) / 2;
        var scoreIcon = step.AddFittedImage(Assets.GetSprite(icon), TextAnchor.LowerRight, 13 - center, footHeight + 7, size: 16);
        var score = step.AddCaption("", TextAnchor.LowerRight, 3 - center, footHeight + 7, maxWidth: 34, size: 12);
        var foot = step.AddRect("foot", TextAnchor.LowerCenter, 0, 3, width - 9, footHeight - 2).Object;
        return (column.Add(new LeaderboardRow(entry, number, score, scoreIcon)), foot);
    }

    static void AddPerson(SceneObject column, Figure figure, float top)
    {
        var person = AddFigure(column, figure, TextAnchor.LowerCenter, 0, top - 3, PersonScale);
        // A person with a tall hat would overlap the edge of the list.
        person.Object.Scale = new Vector2(Math.Min(PersonScale, PersonHeight / person.Measure().Top));
    }

    internal static FigureRenderer AddFigure(SceneObject parent, Figure figure, TextAnchor anchor, float x, float y, float scale)
    {
        var person = parent.AddRect("person", anchor, x, y, 0, 0).Object;
        person.Scale = new Vector2(scale);
        person.Add(new Animator { Figure = figure });
        return person.Add<FigureRenderer>();
    }
}
