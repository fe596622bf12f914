namespace Skelmoor;

/// <summary>Brings a partner for free.</summary>
[BehaviourOf(CreatureType.h_agent)]
public sealed class AgentBehaviour : HumanRangeBehaviour
{
    const float FirstAgentXOffset = -10, FirstAgentZOffset = -10;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);

        // The partner is of the same type with another look, and doesn't bring one in turn.
        if (VisualType != CreatureType)
            return;

        var partner = info.Options.Clone();
        partner.VisualType = UnitsManager.GetPartner(VisualType);
        partner.X = XZ.X + FirstAgentXOffset;
        partner.Z = XZ.Y + FirstAgentZOffset;
        info.Spawner.SpawnUnit(partner);
    }
}
