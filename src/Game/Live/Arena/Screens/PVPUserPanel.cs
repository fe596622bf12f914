namespace Skelmoor;

/// <summary>
/// A rival's line in the table, or the foot of his step. While the rival's tag can be won, it hangs there beside the attack button.
/// </summary>
public sealed class PVPUserPanel : Component
{
    public const string TagPicture = "arena/tag";

    /// <summary>The room at the end of the line, for tag and button.</summary>
    public const float Spare = 78;

    /// <summary>For a word before the score.</summary>
    public const float NoteRoom = 14;

    /// <summary>In percent. Between them the fight is open.</summary>
    const int LeastForWeaker = 70, MostForStronger = 30;

    /// <summary>Larger than in a line, and smaller than what hides its neighbours.</summary>
    const float FlightScale = 0.4f;

    Image tag = null!;
    bool needSendDogTag, needClaimDogTag;

    public GreenButton AttackButton { get; private set; } = null!;

    static FlyingMoney Flights => MenuManager.Instance.FlyingMoney;

    public static PVPUserPanel AddToLine(SceneObject line, Room room, int place) =>
        AddTo(line, room, place, line.AddRect("note", TextAnchor.MiddleRight, -Spare - 40, 0, 44, 0).Object);

    /// <param name="note">a place for a word about the rival, which ends there</param>
    public static PVPUserPanel AddTo(SceneObject line, Room room, int place, SceneObject note)
    {
        var panel = new PVPUserPanel
        {
            AttackButton =
                line.AddRedButton(Texts.Capitals("gui.menu.pvp.main.roomView.fight"), TextAnchor.MiddleRight, -1, 0, 104, 32, 15),
            tag = line.AddFitted(Assets.GetSprite(TagPicture), TextAnchor.MiddleRight, -59, 1, 20),
            needSendDogTag = room.DogTagsToMe.Contains(place),
            needClaimDogTag = room.DogTagsFromMe.Contains(place),
        };
        (panel.tag.Object.Angle, panel.AttackButton.Object.Scale) = (-14, new Vector2(0.6f));
        bool isUnbeaten = !room.CurUserMedals.Contains(place);
        if (!isUnbeaten)
            line.AddIcon("ui/glyph-check", TextAnchor.MiddleRight, -30, 0, 0.8f);
        panel.AttackButton.Object.Active = isUnbeaten;
        panel.tag.Object.Active = (isUnbeaten || panel.needSendDogTag) && !panel.needClaimDogTag;
        if (room.NewUsers.Contains(place))
            AddNote("gui.menu.pvp.rival.new", TextColorPalette.Better);
        else if (isUnbeaten && room.Chances.ElementAtOrDefault(place) is > 0 and var chance)
            AddNote(DescribeChance(chance), ColourOf(chance));
        return line.Add(panel);

        void AddNote(string key, int colour) =>
            note.AddCaption(Texts.Capitals(key), 8, note.Rect.Size.X, TextAnchor.MiddleRight, 0, 0, colour);
    }

    /// <param name="chance">to beat the rival</param>
    /// <returns>the key of a word for him</returns>
    public static string DescribeChance(int chance) => "gui.menu.pvp.rival."
        + (chance >= LeastForWeaker ? "weaker" : chance <= MostForStronger ? "stronger" : "even");

    static int ColourOf(int chance) => chance >= LeastForWeaker ? TextColorPalette.GoodNote
        : chance <= MostForStronger ? TextColorPalette.BadNote
        : TextColorPalette.Note;

    /// <summary>Shows the tags that have changed hands between this rival and the player.</summary>
    public void ExchangeDogTags(PlaceRow me)
    {
        if (needSendDogTag)
        {
            tag.Object.Active = false;
            Fly(tag, me.Sign, () => me.Score++);
        }
        if (needClaimDogTag)
            Fly(me.Sign, tag, () => tag.Object.Active = AttackButton.Object.Active);
        needSendDogTag = needClaimDogTag = false;
    }

    void Fly(Image from, Image to, Action landed) => Flights.AnimateOneItem(new(from), new(to), tag.Sprite, () =>
    {
        if (!Destroyed)
            landed();
    }, scale: FlightScale);
}
