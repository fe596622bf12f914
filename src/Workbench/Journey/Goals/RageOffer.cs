namespace Skelmoor.Workbench;

/// <summary>Looks once at the offer to refill the rage, which only appears with the last wave.</summary>
sealed class RageOffer : Goal
{
    bool isSeen;

    public override int Order => 70;

    public override bool Fight(GameController battle)
    {
        bool isOffered = battle.LeftTeam.WaterManagerOrNull is { CanBuyRage: true };
        bool isInterrupted = battle.IsBattlePaused || battle.Hud.Stripes.Active;
        if (isSeen || !isOffered || isInterrupted)
            return false;

        var rageBar = battle.Hud.ResourceBars.GetInChildren<RageBar>().Single();
        isSeen = Player.Press(rageBar.Object.GetInChildren<Button>()[0]);
        return isSeen;
    }
}
