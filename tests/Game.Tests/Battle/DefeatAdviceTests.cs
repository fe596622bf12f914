namespace Skelmoor.Tests;

/// <summary>The advice after a defeat to fit spare parts to the bus.</summary>
public sealed class DefeatAdviceTests : BattleTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_defeat_suggests_fitting_spare_parts_only_if_the_player_had_them_before_the_battle(bool hadBefore)
    {
        FreshStart.LoadPlayer();
        BusManager.Instance.Level = BusManager.MaxLevel;
        if (hadBefore)
            CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);
        Begin(deck: CreatureType.h_specops);
        if (!hadBefore)
            CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);
        var hint = new LinkHint.HintTypeData(LinkHint.HintType.fitParts, LinkHint.HintCategory.defeat);
        Assert.False(hint.IsAvailableToShow());

        // no part helps until somebody has left the bus, as a parachutist does at once
        Battle.LeftTeam.WaterManager.Rage.Resource = 100;
        Battle.CooldownManager.ForceCooldownEnd(CreatureType.h_specops);
        Assert.True(Battle.HireDesk.Drop(CreatureType.h_specops, new Vector3(0, 0, 40)));
        Assert.Equal(hadBefore, hint.IsAvailableToShow());
    }
}
