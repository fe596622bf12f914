namespace Skelmoor.Tests;

/// <summary>The advice to use available help after a defeat.</summary>
public sealed class DefeatHintTests : BattleTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_defeat_suggests_fitting_spare_parts_only_if_the_player_had_them_before_the_battle(bool hadBefore)
    {
        FreshStart.LoadPlayer();

        // a bus with room for every part
        BusManager.Instance.Level = BusManager.MaxLevel;
        if (hadBefore)
            CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);

        Begin(deck: CreatureType.h_specops);
        if (!hadBefore)
            CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);

        var hint = new LinkHint.HintTypeData(LinkHint.HintType.fitParts, LinkHint.HintCategory.defeat);
        Assert.False(hint.IsAvailableToShow());

        // the hint requires that a person has left the bus
        DropParachutist();
        Assert.Equal(hadBefore, hint.IsAvailableToShow());
    }

    [Fact]
    public void A_defeat_suggests_a_buff_only_if_the_player_has_used_none()
    {
        FreshStart.LoadPlayer();
        FeaturesLocker.Instance.ClaimFeature("Feature.Buffs");
        BuffManager.Instance.AddBuffToStorage(BuffManager.Type.EnhancedTeam, 2);
        Begin(deck: CreatureType.h_specops);
        DropParachutist();

        var hint = new LinkHint.HintTypeData(LinkHint.HintType.openFlask, LinkHint.HintCategory.defeat);
        Assert.True(hint.IsAvailableToShow());
        Battle.BuffActionsManager.OnBuffClicked(BuffManager.Type.EnhancedTeam);
        Assert.False(hint.IsAvailableToShow());
    }

    /// <summary>Adds a person to the battle at once.</summary>
    static void DropParachutist()
    {
        Battle.LeftTeam.WaterManager.Rage.Resource = 100;
        Battle.CooldownManager.ForceCooldownEnd(CreatureType.h_specops);
        Assert.True(Battle.HireDesk.BuyAndDrop(CreatureType.h_specops, new Vector3(0, 0, 40)));
    }
}
