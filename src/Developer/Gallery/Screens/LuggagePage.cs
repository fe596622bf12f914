/*
 * Opens left luggage for a player with stars but no won missions in order, either untouched or
 * some hours after a claim.
 */
namespace Skelmoor.Debugging;

/// <summary>Left luggage on the first visit, and some hours after the first box was collected.</summary>
sealed class LuggagePage(int? hoursLater) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("luggage", () => new LuggagePage(5)),
        new("luggage:first", () => new LuggagePage(null)),
    ];

    protected override void PreparePlayer()
    {
        TutorialStorage.Instance.PassAll();
        StarsPage.WinStars(21, 21);
        // Null means the first visit: no box is claimed and the clock stays as it is.
        if (hoursLater is not { } hours)
            return;
        // The box is ended before it is claimed, and the clock moves ahead only after that. With
        // 5, the menu sees a time five hours past the claim.
        var boxes = TimeBoxes.Instance;
        boxes.BoxInfos[0].ForceEnd();
        boxes.Claim(boxes.BoxInfos[0], animate: false);
        boxes.Now = () => DateTime.UtcNow.AddHours(hours);
        Give("Spins 58;Feature.ADVideo");
    }

    protected override void Open() => TimeBoxesMenu.Open();
}
