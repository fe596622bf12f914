using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Fights nobody and stops only for the base. When he rests, he may dig up three black skeletons.</summary>
[BehaviourOf(CreatureType.z_necromancer)]
public sealed class NecromancerBehaviour : ZombieBehaviour
{
    const int ChildCount = 3;

    /// <summary>The ground around the necromancer that the skeletons rise from; it moves with him.</summary>
    AoeObject? spawnZone;

    /// <summary>How many of the digging clip's events have passed. At each, a skeleton rises.</summary>
    int eventsCounter;

    /// <summary>Makes him shimmer. He has no real shield.</summary>
    protected override void CustomZombieInit() => BattleUnit.SetShieldEffects(true);

    protected override IEnumerator<float> CoMain()
    {
        FaceMoveDirection();
        Randomizer.UpdateVisualBonusEffect();

        while (!IsDead)
        {
            // Throws if this loop never waits.
            CheckTimelessWhileInMainRoutine();
            yield return Timing.WaitFor(NeedWalk() ? CoWalkOnOrLeaveBattle() : CoRest());
        }
    }

    protected override bool NeedWalk()
    {
        bool stopsAtBase = GameController.Instance.IsInProgress && IsEnemyBaseReached;
        return !stopsAtBase && base.NeedWalk();
    }

    protected override IEnumerator<float> CoWalk() => CoWalkPastTargets();

    protected override IEnumerator<float> CoRest()
    {
        if (GameController.Instance.Dice.Percent() >= Creature.Template.SpecialActionProbability)
            return base.CoRest();

        eventsCounter = 0;
        return CoPlayClipOnce(ClipSpecial, AnimationEvent);
    }

    /// <summary>Spawns one zombie at each event of the clip.</summary>
    void AnimationEvent()
    {
        if (++eventsCounter > ChildCount)
            return;

        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlaySpade(BattleUnit.AudioSource));
        SpawnOneChild();

        if (eventsCounter == 1)
        {
            ToggleSpecialGlow(true);
            GameController.Instance.AoeTemplates.Spawn(Aoe.Template.SimpleDust, XYZ, SpawnInfo);
        }
        else if (eventsCounter == ChildCount)
        {
            ToggleSpecialGlow(false);
        }
    }

    void SpawnOneChild()
    {
        if (spawnZone == null)
        {
            var options = new Spawner.Options(CreatureType.None, x: 0, z: 0, SpawnInfo.Options.Level);
            var cause = new Spawner.SpawnInfo { Spawner = SpawnInfo.Spawner, Options = options, SpawnedByUnit = CreatureType };
            spawnZone = GameController.Instance.AoeTemplates.Spawn(Aoe.Template.NecromancerZone, XYZ, cause);
            spawnZone.Object.SetParent(Object);
        }

        spawnZone.RaiseEvent(Aoe.Event.Spawn);
    }
}
