namespace Skelmoor.Workbench;

/// <summary>Measures how long the player's people stand idle near an enemy, which looks like a bug.</summary>
sealed class StandWatch
{
    const float Near = 40;
    const float LeastMove = 1;
    const int StepsBetweenLooks = 15;

    readonly GameController battle;
    readonly Dictionary<ICommonBehaviour, (Vector2 Place, double Since)> stands = [];
    readonly List<float> enemies = [];

    /// <summary>In seconds.</summary>
    public double Longest { get; private set; }

    public StandWatch(GameController battle)
    {
        this.battle = battle;
        battle.UnitRegister.UnitWasAttacked += (dealer, _, _, _, _, _) =>
        {
            if (dealer != null)
                stands.Remove(dealer);
        };
        battle.FixedStepEvent += Look;
    }

    void Look()
    {
        if (battle.Tick % StepsBetweenLooks != 0 || battle.BattleState != GameController.BattleStateEnum.InProgress)
            return;
        // only enemies that people attack
        var targets = UnitTargeter.GetHumanTargets(UnitTeam.Left).Where(static it => it.Type is UnitType.Zombie or UnitType.Human);
        enemies.Clear();
        enemies.AddRange(targets.Select(static it => it.XZ.X));
        foreach (var person in battle.LeftTeam.TeamUnits)
        {
            if (person is CommonHumanBehaviour human)
                LookAt(human);
        }
    }

    void LookAt(CommonHumanBehaviour person)
    {
        bool isNearEnemy = enemies.Exists(it => MathF.Abs(it - person.XZ.X) < Near);
        if (!isNearEnemy || Fires(person))
            stands.Remove(person);
        else if (!stands.TryGetValue(person, out var stand) || Vector2.Distance(stand.Place, person.XZ) > LeastMove)
            stands[person] = (person.XZ, battle.BattleDuration);
        else
            Longest = Math.Max(Longest, battle.BattleDuration - stand.Since);
    }

    /// <summary>Whether a person is firing, even at a closed egg, which bullets don't hurt.</summary>
    static bool Fires(CommonHumanBehaviour person)
    {
        int clip = person.BattleUnit.Animator.State;
        return clip == ClipData.HashFire || clip == ClipData.HashFireNear;
    }
}
