using Skelmoor.Services.KORVDex;

namespace Skelmoor;

/// <summary>One row of the top decks: its number, the player's name, stars, buffs and cards.</summary>
public sealed class TopDeckPanel : Component
{
    public const float Height = 62;

    const float Width = 504, NameX = 40, NameWidth = 128, CardsX = 204, CardSpacing = 54;

    /// <summary>The deck in this row; null while it is loading.</summary>
    public TopDecks.Deck? Deck { get; private set; }

    public static TopDeckPanel Add(SceneObject list, float x, float y) =>
        list.AddRaisedPanel(TextAnchor.UpperLeft, x, y, Width, Height).Add<TopDeckPanel>();

    public void InitSearching()
    {
        Deck = null;
        Object.DestroyChildren();
        Object.AddCaption(Texts.Get("gui.menu.raid.searching"), TextAnchor.MiddleCenter, 0, 1, Width / 2, size: 15);
    }

    public void Init(TopDecks.Deck deck, int sequenceNumber)
    {
        Deck = deck;
        Object.DestroyChildren();
        Object.AddBold($"{sequenceNumber}", TextAnchor.MiddleLeft, 14, 1, size: 24, TextColorPalette.Title);
        Object.AddCaption(deck.Nick, TextAnchor.MiddleLeft, NameX, 14, NameWidth, size: 15);

        // Every win has at least one star, so the enumeration has one star at 0.
        for (int i = 0; i < MissionsStorage.MaxStars; i++)
            Object.AddStar(isWon: i <= (int)deck.Stars, TextAnchor.MiddleLeft, NameX + 9 + 18 * i, -10, scale: 0.5f);

        if (deck.PvpRank != 0 && Assets.TryGetSprite($"league/rank-{deck.PvpRank}", out var rank))
            Object.AddFittedImage(rank, TextAnchor.MiddleLeft, 19, -19, size: 18);

        AddBuffs(deck);
        AddCards(deck);
    }

    void AddBuffs(TopDecks.Deck deck)
    {
        foreach (var (index, (type, count)) in deck.Buffs.Where(it => Enum.IsDefined((BuffManager.Type)it.Key)).Index())
            MiniBuffPanel.Add(Object, TextAnchor.MiddleLeft, NameX + 68 + 24 * index, -9).Init((BuffManager.Type)type, count);
    }

    /// <summary>Adds the deck's cards. Unknown units are skipped, because the deck comes from a server.</summary>
    void AddCards(TopDecks.Deck deck)
    {
        var knownTypes = UnitsManager.Instance.HumanUnits.Select(it => it.UnitId).ToHashSet();
        var units = deck.Units.Select(it => new OtherPlayerUnit(new SkinnedCreature((CreatureType)it.Type, it.Skin), it.Level));
        var knownUnits = units.Where(it => knownTypes.Contains(it.SkinnedCreature.CreatureType)).Take(UnitsManager.MaxUnitsForBattle);
        foreach (var (index, unit) in knownUnits.Index())
        {
            UnitButton.Add(Object, TextAnchor.MiddleLeft, CardsX + CardSpacing * index, 0)
                .InitOtherPlayer(unit.SkinnedCreature, unit.Level, UnitButton.BackgroundType.Dark);
        }
    }
}
