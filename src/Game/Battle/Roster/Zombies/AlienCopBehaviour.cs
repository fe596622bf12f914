namespace Skelmoor;

/// <summary>Heals himself when he is wounded and no enemy is within reach.</summary>
[BehaviourOf(CreatureType.z_alienCop)]
public sealed class AlienCopBehaviour : ZombieBehaviour
{
    /// <summary>The events of the healing clip, in order.</summary>
    enum HealEvents { Glow = 1, Heal, Done }

    int eventsCounter;

    protected override IEnumerator<float> CoRest()
    {
        if (Creature.HealthPoints.IsMax || !RollSpecial())
            return base.CoRest();

        eventsCounter = 0;
        return CoPlayClipOnce(ClipSpecial, AnimationEvent);
    }

    /// <summary>Glows, heals himself and stops glowing, one at each event of the clip.</summary>
    void AnimationEvent()
    {
        eventsCounter++;
        var moment = (HealEvents)eventsCounter;
        if (moment == HealEvents.Heal)
            HealHimself();
        else
            ToggleSpecialGlow(moment == HealEvents.Glow);
    }

    void HealHimself()
    {
        var health = Creature.HealthPoints;
        int before = health.Current;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayAlienCopHeal(BattleUnit.AudioSource));
        health.Restore(BattleParams.Instance.AlienCopRestoreHP);
        GameController.Instance.BattleEffects.ShowHeal(this, health.Current - before);
    }
}
