namespace Skelmoor;

/// <summary>Fires rockets, and dies like anybody else.</summary>
[BehaviourOf(CreatureType.h_queen)]
public sealed class QueenBehaviour : GrenaderBehaviour
{
    protected override bool CarriesCharges => false;

    protected override float GrenadeCooldownSeconds => BattleParams.Instance.QueenGrenadeCooldownSeconds;
}
