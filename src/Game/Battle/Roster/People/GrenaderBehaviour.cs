/*
 * A throw runs from the special's action through the clip's callback to SpawnGrenade, which also
 * starts the cooldown. On death, ExplodesOnDeath decides both the mark set in Die and the blast in
 * OnDieAnimEvent, so a subclass switches them together.
 */
namespace Skelmoor;

/// <summary>Fights by hand, and throws a <see cref="GrenadeBehaviour"/> when the player taps the button.</summary>
[BehaviourOf(CreatureType.h_grenader)]
public class GrenaderBehaviour : HumanBehaviour, IHasManualSpecial
{
    public ManualSpecial Special { get; private set; } = null!;

    /// <summary>Whether the unit carries charges, which explode when it dies.</summary>
    protected virtual bool ExplodesOnDeath => true;

    protected virtual float GrenadeCooldownSeconds => BattleParams.Instance.GrenaderGrenadeCooldownSeconds;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);

        Special = Object.Add(new ManualSpecial
        {
            ButtonType = BattleUnitButton.Type.Grenade,
            Action = () => CoPlayClipOnce(ClipSpecial, SpawnGrenade),
        });
        // Must follow the assignment of Special: for a unit without a button, Init may start the
        // action at once.
        Special.Init(this);

        if (Settings.Instance.LocalSave.IsDebugEffectsOn)
            GrenadeBehaviour.SetupAsPreview(this);
    }

    void SpawnGrenade()
    {
        GrenadeBehaviour.SpawnGrenade(this);
        Special.StartActionCooldown(GrenadeCooldownSeconds);
    }

    protected override void Die()
    {
        if (ExplodesOnDeath)
            MarkDisintegrated();

        base.Die();
    }

    /// <summary>
    /// Doesn't call the base method, so nothing happens here when ExplodesOnDeath is false.
    /// </summary>
    protected override void OnDieAnimEvent()
    {
        if (ExplodesOnDeath)
            SmallExplosionDeath();
    }
}
