using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Boards the people after a victory, while the loot is still flying. Each has a turn at the door, the nearest first, and cheers until it
/// is time to run there. The bus only waits for a limited time.
/// </summary>
sealed class BusBoarding(BattleBus bus)
{
    const float CheerSeconds = 1.2f;

    /// <summary>Speeds in units per second. People who start late run faster.</summary>
    const float RunSpeed = 215, TopSpeed = 320;

    /// <summary>
    /// Seconds between two people at the door, so that they are seen one by one, and the maximum for all of them: a crowd boards faster.
    /// </summary>
    const float SecondsEach = 0.26f, SecondsForAll = 2.4f;

    /// <summary>The maximum time that the bus waits.</summary>
    const float LongestSeconds = 8;

    /// <summary>Distances from the bus at which people stand at its door, and run around its bumper.</summary>
    const float BeforeBus = 4, RoundBumper = 16;

    /// <summary>How long the door opens before the first arrival, and how long the bus waits for it to close.</summary>
    const float OpeningSeconds = 0.45f, ClosingSeconds = 0.25f;

    readonly Vector2 door = new(bus.DoorX, BattleBus.NearSide - BeforeBus);
    readonly Vector2 bumper = new(BusBehaviour.BusRight + RoundBumper, BattleBus.NearSide - BeforeBus);
    readonly double begin = Clock.Fixed;
    readonly List<CommonHumanBehaviour> called = [];
    double firstTurn, lastTurn, doorIsFree;
    int aboard;

    /// <param name="done">called when everybody is on the bus, or the time is up</param>
    public static IEnumerator<float> CoGetOn(GameController battle, Action done)
    {
        if (battle.LeftTeam.BattleBus is BattleBus bus)
            yield return Timing.WaitFor(new BusBoarding(bus).CoGetOn(battle.LeftTeam));
        done();
    }

    IEnumerator<float> CoGetOn(TeamContent team)
    {
        Call(team);
        while (called.Exists(static it => !IsSettled(it)) && Clock.Fixed < begin + LongestSeconds)
        {
            if (Clock.Fixed >= firstTurn - OpeningSeconds)
                bus.Spawner.HoldDoorOpen();
            yield return Timing.WaitForFrame;
            // People who had fainted may have recovered meanwhile.
            Call(team);
        }
        bus.Spawner.ShutDoor();
        if (aboard > 0)
            yield return Timing.WaitForSeconds(ClosingSeconds);
    }

    static bool IsSettled(CommonHumanBehaviour person) =>
        person.IsDead || !person.Exists() || !person.BattleUnit.SpriteContainer.Active;

    void Call(TeamContent team)
    {
        var people = team.TeamUnits.OfType<CommonHumanBehaviour>()
            .Where(it => it is { IsDead: false, IsHired: true } && !called.Contains(it)).ToList();
        if (people.Count == 0)
            return;
        float secondsEach = Math.Min(SecondsEach, SecondsForAll / people.Count);
        foreach (var person in people.OrderBy(it => WayFrom(it.XZ)))
        {
            lastTurn = Math.Max(lastTurn + secondsEach, begin + CheerSeconds + WayFrom(person.XZ) / RunSpeed);
            if (called.Count == 0)
                firstTurn = lastTurn;
            called.Add(person);
            person.HighPriorityCustomMainLoopAction = CoGoHome(person, lastTurn, secondsEach);
        }
    }

    /// <summary>Returns where to run next: to the door, or first around the bumper if the bus is in the way.</summary>
    Vector2 NextGoal(Vector2 from) => from.Y > door.Y && from.X > bumper.X ? bumper : door;

    float WayFrom(Vector2 place)
    {
        var next = NextGoal(place);
        return Vector2.Distance(place, next) + Vector2.Distance(next, door);
    }

    IEnumerator<float> CoGoHome(CommonHumanBehaviour person, double turn, float secondsEach)
    {
        person.ClearTarget();
        while (Clock.Fixed < turn - WayFrom(person.XZ) / RunSpeed)
        {
            person.CheerOn();
            yield return Timing.WaitForFrame;
        }
        person.LeaveCrowd();
        float speed = Math.Clamp(WayFrom(person.XZ) / (float)Math.Max(turn - Clock.Fixed, Clock.Step), RunSpeed, TopSpeed);
        while (person.XZ != door)
        {
            person.RunTowards(NextGoal(person.XZ), speed);
            yield return Timing.WaitForFrame;
        }
        while (Clock.Fixed < doorIsFree)
            yield return Timing.WaitForFrame;
        doorIsFree = Clock.Fixed + secondsEach;
        person.Mover.LookAtDirection(right: false);
        person.BattleUnit.IsInDoorway = true;
        var steps = Doorway.CoStepIn(person.Object, person.BattleUnit.Sprite, bus.DoorX);
        while (steps.MoveNext())
            yield return steps.Current;
        person.BattleUnit.SpriteContainer.Active = false;
        aboard++;
        while (true)
            yield return Timing.WaitForFrame;
    }
}
