namespace Skelmoor;

/// <summary>Something in him wants out, and gets up at once.</summary>
public sealed class PrisonerBehaviour : ZombieBehaviour
{
    protected override void Die()
    {
        GameController.Instance.BattleEffects.SpawnSmallDeathExploson(XYZ);
        base.Die();
    }
}
