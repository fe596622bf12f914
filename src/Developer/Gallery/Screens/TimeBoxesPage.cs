namespace Skelmoor.Debugging;

/// <summary>The time boxes on the first visit, and some hours after the first box has been collected.</summary>
/// <param name="hoursLater">the hours since the first box was collected; null on the first visit</param>
sealed class TimeBoxesPage(int? hoursLater) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("timeboxes", () => new TimeBoxesPage(hoursLater: 5)),
        new("timeboxes:first", () => new TimeBoxesPage(hoursLater: null)),
    ];

    protected override void PreparePlayer()
    {
        TutorialStorage.Instance.PassAll();
        StarsPage.WinStars(stars: 21, claimedStars: 21);

        if (hoursLater is not { } hours)
            return;

        var boxes = TimeBoxes.Instance;
        // opening the first box starts the others
        boxes.BoxInfos[0].ForceEnd();
        boxes.Claim(boxes.BoxInfos[0], animate: false);
        boxes.Now = () => DateTime.UtcNow.AddHours(hours);
        Give("Spins 58;Feature.ADVideo");
    }

    protected override void Open() => TimeBoxesMenu.Open();
}
