using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The encyclopedia of a player who has met all enemies except one, open at a page.</summary>
/// <param name="isTurning">whether the pages then keep turning</param>
sealed class BookPage(int page, bool isTurning = false) : MapPage
{
    /// <summary>The page of the enemy that the player hasn't met.</summary>
    const int Unknown = 30;

    /// <summary>The enemy whose page is opened; null uses the page number.</summary>
    CreatureType? TargetEnemy { get; init; }

    public static new IEnumerable<NamedPage> Pages =>
    [
        new("book", () => new BookPage(0)),
        new("book:unknown", () => new BookPage(Unknown)),
        new("book:largest", () => new BookPage(0) { TargetEnemy = CreatureType.z_cephalopoda }),
        new("book:last", () => new BookPage(int.MaxValue)),
        new("book:turning", () => new BookPage(0, isTurning: true)),
    ];

    // enough time to turn to the last page
    public override double ScreenshotDelaySeconds => isTurning ? 37 : 1.5;

    protected override void PreparePlayer()
    {
        var book = ZombiepediaManager.Instance;
        foreach (var (i, info) in book.GetAllPages().Index().Where(it => it.Item.PageNumber != Unknown))
        {
            book.TryRegisterUnit(info.UnitType);
            book.MarkUnitAsVisited(info.UnitType);

            int killCount = i * 37 % 90;
            for (int kill = 0; kill < killCount; kill++)
                book.AddKill(info.UnitType);
        }

        book.NavigateToPage(page);
    }

    protected override void Open()
    {
        // the map may have added an enemy in the meantime, and the book would open there
        var book = ZombiepediaManager.Instance;
        foreach (var info in book.GetAllPages())
            book.MarkUnitAsVisited(info.UnitType);

        int openPage = TargetEnemy == null ? page : book.GetAllPages().Index().First(it => it.Item.UnitType == TargetEnemy).Index;
        book.NavigateToPage(openPage);

        // null if another screen is open
        if (Menus.Present<ZombiepediaMenu>() is { } menu && isTurning)
            menu.RunRoutineOnSceneObject(CoTurnPages(menu));
    }

    static IEnumerator<float> CoTurnPages(ZombiepediaMenu menu)
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(1.05f);
            menu.TurnPage(1);
        }
    }
}
