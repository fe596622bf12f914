using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The one button at the stop, which takes the player to the next mission.</summary>
sealed class BusStop : Component
{
    readonly MissionInfo mission = RoadAhead.FindNextMission();
    GreenButton drive = null!;
    TextV2 remark = null!;
    bool hasLeft;

    /// <summary>The way is paid, and the next battle chosen.</summary>
    public required Action Left { get; init; }

    /// <summary>Nobody has fought yet: he finds the name of the game and a button.</summary>
    public static bool IsFirstVisit => MissionsStorage.Instance.AllMissionsData.All(static data => data.Attempts == 0);

    protected override void OnCreate()
    {
        bool isFirstVisit = IsFirstVisit;
        string go = LocalizationManager.Instance.Get("gui.map.driveOn");
        drive = Object.AddGreenButton(go, TextAnchor.LowerRight, isFirstVisit ? -46 : -14, 6, isFirstVisit ? 164 : 196, 46);
        drive.Clicked = Leave;
        EventSystem.Select(drive.Object);
        if (isFirstVisit)
            return;
        drive.WithPrice("icons/award_fuel", mission.FuelPrice);
        Object.AddMissionName(mission, 20, 245, TextAnchor.LowerRight, -222, 18);
        remark = Object.AddSentence("", TextAnchor.LowerRight, -222, 35);
        this.RunRoutineOnSceneObject(CoWatchTank());
    }

    /// <summary>An empty tank fills by itself; the player sees how long that takes.</summary>
    IEnumerator<float> CoWatchTank()
    {
        while (!hasLeft)
        {
            int missing = mission.FuelPrice - StaminaManager.Instance.Stamina;
            if (drive.IsGray != missing > 0)
                drive.IsGray = missing > 0;
            remark.Text = missing > 0 ? DescribeWait(missing) : LocalizationManager.Instance.Get("gui.menu.entrybattle.title");
            yield return Timing.WaitForSecondsRealtime(0.5f);
        }
    }

    static string DescribeWait(int missing)
    {
        var wait = StaminaManager.Instance.RemainingTime + TimeSpan.FromMinutes(WebConfigParams.Instance.StaminaMinutesToGain) * (missing - 1);
        return string.Format(LocalizationManager.Instance.Get("gui.map.waitForFuel"), TimeUtils.GetDurationText(wait, 2));
    }

    void Leave()
    {
        if (hasLeft)
            return;
        hasLeft = RoadAhead.TrySetOut(mission);
        if (!hasLeft)
        {
            SoundManager.TryPlayOn<SoundsMap>(static it => it.StartMissionWithoutFuel());
            MenuManager.Instance.Present<BuyFuelMenu>();
            return;
        }
        SoundManager.TryPlayOn<SoundsMap>(static it => it.StartMission());
        Left();
    }
}
