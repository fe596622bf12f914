namespace Skelmoor;

/// <summary>Tabs side by side on a panel's upper edge, of which one is selected.</summary>
public sealed class Tabs : Component
{
    const float Height = 19;
    const float Gap = 4;

    readonly List<GreenButton> tabs = [];
    int selectedIndex = -1;

    /// <summary>Raised with the new tab's index.</summary>
    public event Action<int> Changed = delegate { };

    /// <summary>Index of the selected tab; -1 at first.</summary>
    public int SelectedIndex
    {
        get => selectedIndex;
        set
        {
            if (selectedIndex == value)
                return;

            selectedIndex = value;
            for (int i = 0; i < tabs.Count; i++)
                Show(tabs[i], i == selectedIndex);

            Log.SafeInvoke(Changed, selectedIndex);
        }
    }

    /// <summary>Adds a tab to the right of the others. Its name shrinks to fit.</summary>
    public GreenButton AddTab(string name, float width)
    {
        int number = tabs.Count;
        float x = tabs.Sum(other => other.Object.Rect.SizeDelta.X + Gap);
        var plate = Object.AddImage("ui/tab-off", TextAnchor.LowerLeft, x, 0, width, Height).Object;
        var text = plate.AddCaption(name, TextAnchor.MiddleCenter, 0, -1.5f, width - 12, size: 10);
        var tab = plate.Add(new GreenButton { Text = text, ManualControl = true, Clicked = () => SelectedIndex = number });
        tabs.Add(tab);
        Show(tab, isSelected: false);

        return tab;
    }

    static void Show(GreenButton tab, bool isSelected)
    {
        var sprite = Assets.GetSprite(isSelected ? "ui/tab-on" : "ui/tab-off");
        tab.SetSprites(sprite, sprite);
        tab.Text.PaletteIndex = isSelected ? TextColorPalette.Title : Colors.SolidWhitePaletteIndex;
    }
}
