using System.Text.Json.Nodes;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// Explains after a lost arena fight why the rival's crew was stronger, and which of the player's units would have helped.
/// </summary>
static class CrewAdvicePanel
{
    const string KeyPrefix = "gui.menu.pvp.endBattle.";
    const float Width = 400, Height = 160, HeightWithoutChange = 94, TileY = -12, TileX = 80, NameWidth = 150;

    /// <summary>The share of ranged or melee units from which a crew counts as ranged or melee.</summary>
    const double MajorityShare = 0.6;

    /// <summary>If a stronger rival's average upgrades exceed the player's by this factor, they are given as the cause.</summary>
    const double MuchBetterRatio = 1.5;

    public static void Add(SceneObject sheet, PVPBattleSettings series)
    {
        // The easiest rival who isn't beaten yet, because a series begins with the weakest.
        var rival = series.Enemies.Find(it => !it.AlreadyDefeated) ?? series.CurrentEnemy;
        var roster = RivalServices.CreateRoster();
        var ownDeck = CreateOwnDeck(series.CurrentPlayerDeck);
        var rivalDeck = CreateRivalDeck(rival.Deck);
        var candidates = UnitsManager.Instance.UnitsAvailableForPVP.SelectMany(it => GetOwnUnits(it.UnitId));
        var change = CrewAdvice.Find(ownDeck, rivalDeck, candidates, roster);

        var window = sheet.AddWindow(TextAnchor.UpperCenter, 0, -130, Width, change == null ? HeightWithoutChange : Height);
        string heading = Texts.Format(KeyPrefix + "against", rival.Nick).ToLocalUpper();
        window.AddCaption(heading, TextAnchor.UpperCenter, 0, -20, Width - 40, size: 15, TextColorPalette.Title);

        string helpKey = change switch
        {
            null => "best",
            { ReplacedUnit: null } => "oneMore",
            _ => "change",
        };

        string causeText = Texts.Get(KeyPrefix + "cause." + FindCause(ownDeck, rivalDeck, roster));
        string helpText = Texts.Get(KeyPrefix + helpKey);
        window.AddSentence(Texts.JoinSentences(causeText, helpText), TextAnchor.UpperCenter, 0, -34, Width - 40);

        if (change != null)
            AddChange(window, change);

        window.AddSentence(Texts.Get(KeyPrefix + "advice"), TextAnchor.LowerCenter, 0, 20, paletteIndex: TextColorPalette.Note);
    }

    static void AddChange(SceneObject window, CrewAdvice.Change change)
    {
        if (change.ReplacedUnit is { } replaced)
        {
            var tile = AddPerson(replaced, -TileX);
            tile.GetInChildren<Portrait>()[0].IsGrey = true;
            window.AddIcon("ui/glyph-arrow", TextAnchor.MiddleCenter, 0, TileY, scale: 1.4f);
        }

        AddPerson(change.Newcomer, change.ReplacedUnit == null ? 0 : TileX);

        SceneObject AddPerson(GridUnit unit, float x)
        {
            var creature = new SkinnedCreature((CreatureType)unit.Type, unit.Skin);
            window.AddCaption(UnitsManager.GetLocalizedName(creature), TextAnchor.MiddleCenter, x, TileY - 34, NameWidth, size: 10);
            return Portrait.AddTile(window, creature, TextAnchor.MiddleCenter, x, TileY);
        }
    }

    /// <summary>Returns the last part of the key for the text that says why the rival won.</summary>
    static string FindCause(GridDeck ownDeck, GridDeck rivalDeck, Roster roster)
    {
        // The arena's table may have called the rival even, because the player's people make up for their upgrades.
        bool isStronger = Strength.Fitted.GetWinChance(ownDeck, rivalDeck, roster) * 100 <= PVPUserPanel.MaxChanceForStronger;
        if (isStronger && GetAverageUpgrades(rivalDeck) > GetAverageUpgrades(ownDeck) * MuchBetterRatio)
            return "trained";

        double shooterShare = Strength.GetShooterShare(rivalDeck, roster);
        if (shooterShare >= MajorityShare)
            return "shooters";

        return shooterShare <= 1 - MajorityShare ? "strikers" : "mixed";
    }

    static double GetAverageUpgrades(GridDeck deck) => deck.GetUnits().Average(it => it.Health + it.Attack);

    static IEnumerable<GridUnit> GetOwnUnits(CreatureType type) =>
        CreateOwnDeck([new ServerUnit(type, Position: 0, SkinId: 0)]).GetUnits();

    /// <summary>Creates a deck of the player's units, with their current levels.</summary>
    static GridDeck CreateOwnDeck(IReadOnlyList<ServerUnit> people)
    {
        var deck = new JsonObject();
        ServerUnitsSerializer.SerializeServerUnitsCurrentPlayer(deck, people);
        return ServiceJson.Read<GridDeck>(deck);
    }

    static GridDeck CreateRivalDeck(IEnumerable<ServerUnit> units) => GridDeck.From(
    [
        .. units.Select(it => new GridUnit(
            (int)it.CreatureType, it.UnitLevel, it.HealthBonus, it.AttackBonus, it.LuckBonus, it.Position, it.SkinId, it.HasSpecialPower)),
    ]);
}
