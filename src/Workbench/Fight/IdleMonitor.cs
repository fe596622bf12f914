namespace Skelmoor.Workbench;

/// <summary>Measures how long the player's people stand idle near an enemy, which looks like a bug.</summary>
sealed class IdleMonitor
{
    const float NearDistance = 40;
    const float MinMove = 1;
    const int StepsBetweenChecks = 15;

    readonly GameController battle;
    readonly Dictionary<ICommonBehaviour, (Vector2 Position, double Since)> idleUnits = [];
    readonly List<float> enemyPositions = [];

    /// <summary>The longest that one person has stood idle near an enemy so far, in seconds.</summary>
    public double LongestIdle { get; private set; }

    public IdleMonitor(GameController battle)
    {
        this.battle = battle;

        // an attacker isn't idle
        battle.UnitRegister.UnitWasAttacked += (dealer, _, _, _, _, _) =>
        {
            if (dealer != null)
                idleUnits.Remove(dealer);
        };

        battle.FixedStepEvent += Update;
    }

    void Update()
    {
        if (battle.Tick % StepsBetweenChecks != 0 || !battle.IsInProgress)
            return;

        // only enemies that people attack
        var targets = UnitTargeter.GetHumanTargets(UnitTeam.Left).Where(it => it.Type is UnitType.Zombie or UnitType.Human);
        enemyPositions.Clear();
        enemyPositions.AddRange(targets.Select(it => it.XZ.X));

        foreach (var person in battle.LeftTeam.TeamUnits)
        {
            if (person is CommonHumanBehaviour human)
                UpdatePerson(human);
        }
    }

    void UpdatePerson(CommonHumanBehaviour person)
    {
        bool isNearEnemy = enemyPositions.Exists(it => MathF.Abs(it - person.XZ.X) < NearDistance);
        if (!isNearEnemy || IsFiring(person))
            idleUnits.Remove(person);
        else if (!idleUnits.TryGetValue(person, out var idle) || Vector2.Distance(idle.Position, person.XZ) > MinMove)
            idleUnits[person] = (person.XZ, battle.BattleDuration);
        else
            LongestIdle = Math.Max(LongestIdle, battle.BattleDuration - idle.Since);
    }

    /// <summary>
    /// Whether a person is firing, even at a closed egg, which bullets don't hurt. Somebody who keeps wasting his bullets goes unseen here.
    /// </summary>
    static bool IsFiring(CommonHumanBehaviour person)
    {
        int clip = person.BattleUnit.Animator.State;
        return clip == ClipData.HashFire || clip == ClipData.HashFireNear;
    }
}
