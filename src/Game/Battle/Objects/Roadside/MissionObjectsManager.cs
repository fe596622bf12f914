namespace Skelmoor;

/// <summary>Creates the objects listed in a mission's row under "missionObjects", before the battle begins.</summary>
public static class MissionObjectsManager
{
    public interface IMissionObject
    {
        /// <summary>Puts the object in its place on the road.</summary>
        void InitGame(MissionInfo.MissionObject record);
    }

    static readonly Dictionary<string, Func<SceneObject, IMissionObject>> templates = new()
    {
        ["Barrel"] = it => it.Add<MissionObjectBarrel>(),
        ["Radio"] = it => it.Add<MissionObjectRadio>(),
        [SpeakingBanditCap.MissionObjectName] = it => it.Add<SpeakingBanditCap>(),
    };

    public static bool HasTemplate(string name) => templates.ContainsKey(name);

    public static void SpawnObjects(MissionInfo info, SceneObject holder)
    {
        foreach (var record in info.MissionObjects)
            SpawnObject(record, holder);
    }

    /// <returns>null if the object doesn't exist</returns>
    public static SceneObject? SpawnObject(MissionInfo.MissionObject record, SceneObject holder)
    {
        if (!templates.TryGetValue(record.Name, out var addTo))
        {
            Log.Warning("Mission object not found: " + record.Name);
            return null;
        }

        var container = new SceneObject(record.Name, holder);
        addTo(container).InitGame(record);
        return container;
    }
}

/// <summary>An object that just stays where its record says. Base class of others.</summary>
public class SimpleMissionObject : Component, MissionObjectsManager.IMissionObject
{
    public virtual void InitGame(MissionInfo.MissionObject record) => Object.WorldPosition = new Vector3(record.X, 0, record.Z);
}
