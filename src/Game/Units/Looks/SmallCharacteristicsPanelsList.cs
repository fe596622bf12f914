namespace Skelmoor;

/// <summary>Three small panels in a row. The visible ones stay centred.</summary>
public sealed class SmallCharacteristicsPanelsList : Component
{
    public static readonly Template Template = new("characteristics", it =>
    {
        it.Add<Rect>().SizeDelta = new Vector2(3 * SmallCharacteristicPanel.Width, 12);
        it.Add(new HorizontalLayout { ChildAlignment = TextAnchor.MiddleCenter });

        it.Add(new SmallCharacteristicsPanelsList
        {
            Panels = [.. Enumerable.Range(0, 3).Select(_ => SmallCharacteristicPanel.Add(it, TextAnchor.MiddleCenter, 0, 0))],
        });
    });

    public required IReadOnlyList<SmallCharacteristicPanel> Panels { get; init; }
}
