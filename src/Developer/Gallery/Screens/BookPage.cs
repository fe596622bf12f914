using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The encyclopedia of a player who has met all enemies but the second, open at a page.</summary>
/// <param name="turns">it is leafed through from there, for as long as one looks</param>
sealed class BookPage(int page, bool turns = false) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("book", () => new BookPage(0)),
        new("book:unknown", () => new BookPage(2)),
        new("book:last", () => new BookPage(int.MaxValue)),
        new("book:turning", () => new BookPage(0, turns: true)),
    ];

    /// <summary>Time enough to get to the end.</summary>
    public override double SecondsBeforeShot => turns ? 20 : 1.5;

    protected override void PreparePlayer()
    {
        var book = ZombiepediaManager.Instance;
        foreach (var (i, info) in book.GetAllPages().Index().Where(static it => it.Item.PageNumber != 2))
        {
            book.TryRegisterUnit(info.UnitType);
            book.MarkUnitAsVisited(info.UnitType);
            for (int death = 0; death < i * 37 % 90; death++)
                book.CountDeath(info.UnitType);
        }
        book.NavigateToPage(page);
    }

    protected override void Open()
    {
        var menu = Menus.Present<ZombiepediaMenu>()!;
        if (turns)
            menu.RunRoutineOnSceneObject(CoTurn(menu));
    }

    static IEnumerator<float> CoTurn(ZombiepediaMenu menu)
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(0.55f);
            menu.Turn(1);
        }
    }
}
