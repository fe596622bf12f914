using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>After a victory on the road: people cheer, run back to the bus and get on, while the loot is still flying. It waits for them.</summary>
static class BusBoarding
{
    const float CheerSeconds = 1.3f;

    /// <summary>However far out somebody is, so that no player has to wait long.</summary>
    const float RunSeconds = 2.2f, LeastSpeed = 90, Steps = 1.8f;

    /// <summary>In a row before the door, so that they are seen one by one.</summary>
    const float SecondsBetweenPeople = 0.22f;

    /// <summary>From the bus's near side to whoever gets on.</summary>
    const float BeforeBus = 4;

    const float DoorSeconds = 0.2f, StepSeconds = 0.12f;

    /// <param name="done">everybody is on the bus</param>
    public static IEnumerator<float> CoGetOn(GameController battle, Action done)
    {
        if (battle.BattleBus is not BattleBus bus)
        {
            done();
            yield break;
        }
        var people = battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>().Where(static it => it is { IsDead: false, IsHired: true })
            .OrderBy(static it => it.XZ.X).ToList();
        yield return Timing.WaitForSeconds(CheerSeconds);
        int place = 0, aboard = 0;
        foreach (var person in people)
            person.HighPriorityCustomMainLoopAction = CoRun(person, bus, place++ * SecondsBetweenPeople, () => aboard++);
        double latest = Clock.Fixed + 2 * RunSeconds + place * SecondsBetweenPeople;
        // Whoever is held up has until then.
        while (aboard < people.Count(static it => it is { IsDead: false, Destroyed: false }) && Clock.Fixed < latest)
            yield return Timing.WaitForFrame;
        done();
    }

    static IEnumerator<float> CoRun(CommonHumanBehaviour person, BattleBus bus, float later, Action aboard)
    {
        person.ClearTarget();
        var door = new Vector2(bus.DoorX, BattleBus.NearSide - BeforeBus);
        float speed = MathF.Max(LeastSpeed, Vector2.Distance(person.XZ, door) / (RunSeconds + later));
        person.Mover.LookAtDirection(right: door.X > person.XZ.X);
        while (person.XZ != door)
        {
            person.BattleUnit.PlayClipIfNotPlaying(person.ClipMove);
            person.BattleUnit.Animator.Speed = Steps;
            var way = door - person.XZ;
            float step = speed * Clock.Step;
            person.XZ = way.Length() <= step ? door : person.XZ + Vector2.Normalize(way) * step;
            yield return Timing.WaitForFrame;
        }
        bus.Spawner.OpenForBoarding();
        person.Mover.LookAtDirection(right: false);
        yield return Timing.WaitForSeconds(DoorSeconds);
        person.BattleUnit.Sprite.Opening = DoorwayFrame.At(bus.DoorX);
        yield return Timing.WaitForSeconds(StepSeconds);
        person.BattleUnit.SpriteContainer.Active = false;
        aboard();
        while (true)
            yield return Timing.WaitForFrame;
    }
}
