namespace Skelmoor;

/// <summary>The attack button and the tag that can be won, on a rival's row or podium step.</summary>
public sealed class PVPUserPanel : Component
{
    public const string TagPicture = "arena/tag";

    /// <summary>Width for the tag and the button at the end of a row.</summary>
    public const float EndWidth = 78;

    /// <summary>Width for the note before the score.</summary>
    public const float NoteWidth = 14;

    /// <summary>The player's chance to win, in percent, up to which a rival is called stronger.</summary>
    public const int MaxChanceForStronger = 30;

    /// <summary>The player's chance to win, in percent, from which a rival is called weaker.</summary>
    const int MinChanceForWeaker = 70;

    /// <summary>Scale of a flying tag: larger than in a row, but not so large that it hides rows.</summary>
    const float FlightScale = 0.4f;

    Image tag = null!;

    /// <summary>Whether the player has just won this rival's tag, which is still to fly to him.</summary>
    bool needSendDogTag;

    /// <summary>Whether this rival has just won the player's tag, which is still to fly here.</summary>
    bool needClaimDogTag;

    public GreenButton AttackButton { get; private set; } = null!;

    static FlyingMoney FlyingMoney => MenuManager.Instance.FlyingMoney;

    public static PVPUserPanel AddToRow(SceneObject row, Room room, int place) =>
        AddTo(row, room, place, row.AddRect("note", TextAnchor.MiddleRight, -EndWidth - 40, 0, 44, 0).Object);

    /// <param name="note">holds the note about the rival</param>
    public static PVPUserPanel AddTo(SceneObject parent, Room room, int place, SceneObject note)
    {
        var panel = new PVPUserPanel
        {
            AttackButton =
                parent.AddRedButton(Texts.GetUpper("gui.menu.pvp.main.roomView.fight"), TextAnchor.MiddleRight, -1, 0, 104, 32, size: 15),
            tag = parent.AddFittedImage(Assets.GetSprite(TagPicture), TextAnchor.MiddleRight, -59, 1, size: 20),
            needSendDogTag = room.DogTagsToMe.Contains(place),
            needClaimDogTag = room.DogTagsFromMe.Contains(place),
        };
        panel.tag.Object.Angle = -14;
        panel.AttackButton.Object.Scale = new Vector2(0.6f);

        bool isUnbeaten = !room.CurUserMedals.Contains(place);
        if (!isUnbeaten)
            parent.AddIcon("ui/glyph-check", TextAnchor.MiddleRight, -30, 0, scale: 0.8f);

        panel.AttackButton.Object.Active = isUnbeaten;

        bool hasTag = isUnbeaten || panel.needSendDogTag;
        panel.tag.Object.Active = hasTag && !panel.needClaimDogTag;

        int chance = room.Chances.ElementAtOrDefault(place);
        if (room.NewUsers.Contains(place))
            AddNote("gui.menu.pvp.rival.new", TextColorPalette.Better);
        else if (isUnbeaten && chance > 0)
            AddNote(GetChanceKey(chance), GetPaletteIndex(chance));

        return parent.Add(panel);

        void AddNote(string key, int paletteIndex) =>
            note.AddCaption(Texts.GetUpper(key), TextAnchor.MiddleRight, 0, 0, note.Rect.Size.X, size: 8, paletteIndex);
    }

    /// <param name="chance">the player's chance to beat the rival, in percent</param>
    /// <returns>the text key for the rival's strength</returns>
    public static string GetChanceKey(int chance) => "gui.menu.pvp.rival." + chance switch
    {
        >= MinChanceForWeaker => "weaker",
        <= MaxChanceForStronger => "stronger",
        _ => "even",
    };

    static int GetPaletteIndex(int chance) => chance switch
    {
        >= MinChanceForWeaker => TextColorPalette.GoodNote,
        <= MaxChanceForStronger => TextColorPalette.BadNote,
        _ => TextColorPalette.Note,
    };

    /// <summary>Animates the tags that this rival and the player have taken from each other.</summary>
    public void FlyDogTags(LeaderboardRow me)
    {
        if (needSendDogTag)
        {
            tag.Object.Active = false;
            Fly(tag, me.Icon, () => me.Score++);
        }

        if (needClaimDogTag)
            Fly(me.Icon, tag, () => tag.Object.Active = AttackButton.Object.Active);

        needSendDogTag = false;
        needClaimDogTag = false;
    }

    void Fly(Image from, Image to, Action onLanded) => FlyingMoney.AnimateOneItem(new(from), new(to), tag.Sprite, () =>
    {
        if (!Destroyed)
            onLanded();
    }, scale: FlightScale);
}
