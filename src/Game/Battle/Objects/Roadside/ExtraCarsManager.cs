using System.Text.RegularExpressions;

namespace Skelmoor;

/// <summary>Parks a mission's van, if it has one, and stores whether the player opened it in this battle.</summary>
public sealed partial class ExtraCarsManager
{
    /// <summary>Extracts a car's type from its name: "Van2" is a "Van". The number only distinguishes the cars of one mission.</summary>
    [GeneratedRegex("[^0-9]+")]
    private static partial Regex TemplateName { get; }

    public Van? Van { get; }

    /// <summary>Whether the player has opened the van, so that a win also gives him its content.</summary>
    public bool NeedExtraCarReward { get; private set; }

    public ExtraCarsManager(MissionInfo mission, SceneObject parent)
    {
        var car = mission.ExtraCarInfo;
        if (car.Name == null || car.Position == Vector3.Zero || !HasTemplate(car.Name))
            return;

        Van = new SceneObject(car.Name, parent) { Position = car.Position }.Add<Van>();
        // In a trial the van is always closed, whatever the player has done before.
        bool isOpenedBefore = !GameController.Settings.IsTestBattle && IsExtraCarOpened(mission);
        Van.Init(isOpenedBefore, mission);
    }

    /// <summary>Whether the player has won the mission with the van open, so that it is now empty.</summary>
    public static bool IsExtraCarOpened(MissionInfo mission)
    {
        string? name = mission.ExtraCarInfo.Name;
        var data = MissionsStorage.Instance.GetMissionData(mission.Id);
        return name != null && data != null && data.OpenedCars.Contains(name);
    }

    public static bool HasTemplate(string carName) => TemplateName.Match(carName).Value == nameof(Van);

    public void SetNeedExtraReward() => NeedExtraCarReward = true;
}
