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
    const float RunSpeed = 215, MaxRunSpeed = 320;

    /// <summary>
    /// Seconds between two people at the door, so that they are seen one by one, and the maximum for all of them: a crowd boards faster.
    /// </summary>
    const float SecondsPerPerson = 0.26f, MaxSecondsForAll = 2.4f;

    /// <summary>The maximum time that the bus waits.</summary>
    const float MaxWaitSeconds = 8;

    /// <summary>Distances from the bus at which people stand at its door, and run around its bumper.</summary>
    const float DoorDistance = 4, BumperDistance = 16;

    /// <summary>How long the door opens before the first arrival, and how long the bus waits for it to close.</summary>
    const float OpeningSeconds = 0.45f, ClosingSeconds = 0.25f;

    readonly Vector2 door = new(bus.DoorX, BattleBus.NearSideZ - DoorDistance);
    readonly Vector2 bumper = new(BusBehaviour.BusRight + BumperDistance, BattleBus.NearSideZ - DoorDistance);
    readonly double startTime = Clock.Fixed;
    readonly List<CommonHumanBehaviour> passengers = [];

    /// <summary>When the first and the last person should arrive at the door.</summary>
    double firstTurnTime, lastTurnTime;

    /// <summary>When the person in the door has made room for the next.</summary>
    double doorFreeTime;
    int boardedCount;

    /// <summary>Parachutists in the air are missing, too.</summary>
    bool IsSomebodyMissing => passengers.Exists(it => !IsAboardOrDead(it))
        || GameController.Instance.UnitRegister.GetUnitsCountWithDelayedSpawn(UnitTeam.Left) > 0;

    /// <param name="onComplete">called when everybody is on the bus, or the time is up</param>
    public static IEnumerator<float> CoBoard(GameController battle, Action onComplete)
    {
        if (battle.LeftTeam.BattleBus is BattleBus bus)
            yield return Timing.WaitFor(new BusBoarding(bus).CoBoard(battle.LeftTeam));

        onComplete();
    }

    IEnumerator<float> CoBoard(TeamContent team)
    {
        CallPeople(team);

        while (IsSomebodyMissing && !Clock.HasReached(startTime + MaxWaitSeconds))
        {
            if (passengers.Count > 0 && Clock.HasReached(firstTurnTime - OpeningSeconds))
                bus.Spawner.HoldDoorOpen();

            yield return Timing.WaitForFrame;
            // People who had fainted may have recovered meanwhile, and parachutists may have landed.
            CallPeople(team);
        }

        bus.Spawner.CloseDoor();
        if (boardedCount > 0)
            yield return Timing.WaitForSeconds(ClosingSeconds);
    }

    static bool IsAboardOrDead(CommonHumanBehaviour person) =>
        person.IsDead || !person.Exists() || !person.BattleUnit.SpriteContainer.Active;

    void CallPeople(TeamContent team)
    {
        var people = team.TeamUnits.OfType<CommonHumanBehaviour>()
            .Where(it => it is { IsDead: false, IsDeployed: true } && !passengers.Contains(it)).ToList();
        if (people.Count == 0)
            return;

        float secondsEach = Math.Min(SecondsPerPerson, MaxSecondsForAll / people.Count);
        foreach (var person in people.OrderBy(it => GetPathLength(it.XZ)))
        {
            double earliestArrival = startTime + CheerSeconds + GetPathLength(person.XZ) / RunSpeed;
            lastTurnTime = Math.Max(lastTurnTime + secondsEach, earliestArrival);
            if (passengers.Count == 0)
                firstTurnTime = lastTurnTime;

            passengers.Add(person);
            person.HighPriorityCustomMainLoopAction = CoBoardPerson(person, lastTurnTime, secondsEach);
        }
    }

    /// <summary>Returns where to run next: to the door, or first around the bumper if the bus is in the way.</summary>
    Vector2 GetNextWaypoint(Vector2 from) => from.Y > door.Y && from.X > bumper.X ? bumper : door;

    float GetPathLength(Vector2 position)
    {
        var next = GetNextWaypoint(position);
        return Vector2.Distance(position, next) + Vector2.Distance(next, door);
    }

    /// <param name="turnTime">when this person should arrive at the door</param>
    IEnumerator<float> CoBoardPerson(CommonHumanBehaviour person, double turnTime, float secondsEach)
    {
        person.ClearTarget();

        while (!Clock.HasReached(turnTime - GetPathLength(person.XZ) / RunSpeed))
        {
            person.UpdateCheering();
            yield return Timing.WaitForFrame;
        }

        person.LeaveCrowd();

        float secondsLeft = (float)Math.Max(turnTime - Clock.Fixed, Clock.Step);
        float speed = Math.Clamp(GetPathLength(person.XZ) / secondsLeft, RunSpeed, MaxRunSpeed);
        while (person.XZ != door)
        {
            person.RunTowards(GetNextWaypoint(person.XZ), speed);
            yield return Timing.WaitForFrame;
        }

        while (!Clock.HasReached(doorFreeTime))
            yield return Timing.WaitForFrame;

        doorFreeTime = Clock.Fixed + secondsEach;
        person.Mover.LookAtDirection(right: false);
        person.BattleUnit.IsInDoorway = true;

        var steps = Doorway.CoStepIn(person.Object, person.BattleUnit.AnimatorSprite, bus.DoorX);
        while (steps.MoveNext())
            yield return steps.Current;

        person.BattleUnit.SpriteContainer.Active = false;
        boardedCount++;

        // Never ends, because otherwise the hidden person would go back to fighting.
        while (true)
            yield return Timing.WaitForFrame;
    }
}
