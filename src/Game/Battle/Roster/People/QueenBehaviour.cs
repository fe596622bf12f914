namespace Skelmoor;

/// <summary>Fires rockets. Unlike the grenader she doesn't explode when she dies.</summary>
[BehaviourOf(CreatureType.h_queen)]
public sealed class QueenBehaviour : GrenaderBehaviour
{
    protected override bool ExplodesOnDeath => false;

    protected override float GrenadeCooldownSeconds => BattleParams.Instance.QueenGrenadeCooldownSeconds;
}
