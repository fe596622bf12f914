namespace Skelmoor.Tests;

/// <summary>What a defeat advises that isn't about the road.</summary>
public sealed class DefeatAdviceTests : BattleTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_defeat_suggests_fitting_spare_parts_only_if_the_player_had_them_before_the_battle(bool couldHave)
    {
        FreshStart.LoadPlayer();
        BusManager.Instance.Level = BusManager.MaxLevel;
        if (couldHave)
            CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);
        Begin(deck: CreatureType.h_specops);
        if (!couldHave)
            CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);
        var hint = new LinkHint.HintTypeData(LinkHint.HintType.fitParts, LinkHint.HintCategory.defeat);
        Assert.False(hint.IsAvailableToShow());

        // nothing helps whoever stays in the bus, and a parachutist doesn't
        Battle.LeftTeam.WaterManager.Rage.Resource = 100;
        Battle.CooldownManager.ForceCooldownEnd(CreatureType.h_specops);
        Assert.True(Battle.HireDesk.Drop(CreatureType.h_specops, new Vector3(0, 0, 40)));
        Assert.Equal(couldHave, hint.IsAvailableToShow());
    }
}
