namespace Skelmoor.Debugging;

/// <summary>All portraits in the size of a hire card, to check whether they fit and can be told apart.</summary>
sealed class FacesPage : WidgetPage
{
    const int Columns = 11;
    const float ColumnWidth = 52, RowHeight = 66;

    public static IEnumerable<NamedPage> Pages => [new("widgets:faces", () => new FacesPage())];

    protected override void AddWidgets()
    {
        // the driver can't be hired, so she has no card
        const string driver = "h_bill";
        SkinnedCreature[] people = [.. Gallery.FigureNames.Where(it => it.StartsWith("h_") && it != driver).Select(Parse)];
        int rows = (people.Length + Columns - 1) / Columns;
        for (int i = 0; i < people.Length; i++)
        {
            float x = (i % Columns - (Columns - 1) / 2f) * ColumnWidth;
            float y = ((rows - 1) / 2f - i / Columns) * RowHeight;
            var tile = Sheet.AddImage("ui/unit-tile-light", TextAnchor.MiddleCenter, x, y, 44, 48).Object;
            var view = tile.AddStretched("view", new Padding(0, -16, 0, 4)).Object;
            view.Add<ClipRect>();
            Portrait.AddPerson(view, people[i], TextAnchor.LowerCenter, 0, -3.5f, scale: 1.35f);
        }
    }

    static SkinnedCreature Parse(string figure)
    {
        string[] parts = figure.Split('#');
        return new SkinnedCreature(EnumUtils.Parse<CreatureType>(parts[0]), parts.Length > 1 ? int.Parse(parts[1]) : 0);
    }
}
