using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Puts the bandits' captain on the road instead of the start wave, and makes him speak.</summary>
public sealed class SpeakingBanditCap : Component, MissionObjectsManager.IMissionObject
{
    /// <summary>The captain's name in the rows of missions.</summary>
    public const string MissionObjectName = "BanditCap";

    const float SecondsBeforeLine = 2;

    public static bool WaitsAt(MissionInfo mission) => mission.MissionObjects.Any(it => it.Name == MissionObjectName);

    public void InitGame(MissionInfo.MissionObject record)
    {
        var spawner = GameController.Instance.ZombieSpawner;
        spawner.CancelStartWave();

        var options = new Spawner.Options(CreatureType.b_cap, record.X, record.Z, Spawner.Options.UnsetLevel);
        if (spawner.SpawnUnit(options) is not CommonHumanBehaviour captain)
            return;

        // The captain is the same for every player: never elite, and never in a rage.
        captain.Randomizer.ChangeCurrentBonus(UnitRandomizer.Bonus.None);
        this.RunRoutineOnSceneObject(CoSpeak(captain), Segment.FixedStep);
    }

    static IEnumerator<float> CoSpeak(CommonHumanBehaviour captain)
    {
        yield return Timing.WaitForSeconds(SecondsBeforeLine);
        if (!captain.Exists() || captain.IsDead)
            yield break;

        captain.SpawnBalloon(UnitReplics.ReplicType.BanditYouShellNotPass, ignoreCooldown: true);
        AchievementService.Instance.Post(Achievement.MeetRobber, 1);
    }
}
