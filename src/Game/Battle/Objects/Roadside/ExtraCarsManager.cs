using System.Text.RegularExpressions;

namespace Skelmoor;

/// <summary>Parks a mission's van, if it has one, and remembers whether the player opened it in this battle.</summary>
public sealed partial class ExtraCarsManager
{
    /// <summary>"Van2" is a "Van" too: the number only tells the cars of one mission apart in the save.</summary>
    [GeneratedRegex("[^0-9]+")]
    private static partial Regex TemplateName { get; }

    public Van? Van { get; }

    /// <summary>A win brings what was in it.</summary>
    public bool NeedExtraCarReward { get; private set; }

    public ExtraCarsManager(MissionInfo mission, SceneObject parent)
    {
        if (mission.ExtraCarInfo is not { Name: { } name } car || car.Position == Vector3.Zero || !HasTemplate(name))
            return;
        Van = new SceneObject(name, parent) { Position = car.Position }.Add<Van>();
        Van.Init(isOpenedBefore: !GameController.Settings.IsTrial && IsEmptied(mission), mission);
    }

    /// <summary>The player has won with it open, and nobody sits in it any more.</summary>
    public static bool IsEmptied(MissionInfo mission) => mission.ExtraCarInfo.Name is { } name
        && MissionsStorage.Instance.FindMissionData(mission.Id) is { } data && data.OpenedCars.Contains(name);

    public static bool HasTemplate(string carName) => TemplateName.Match(carName).Value == nameof(Van);

    public void SetNeedExtraReward() => NeedExtraCarReward = true;
}
