namespace Skelmoor.Bake;

/// <summary>Who there is: all drawn figures, and the types that borrow one of them until they are drawn.</summary>
sealed class Roster
{
    readonly Sources sources;

    public Bodies Bodies { get; }

    /// <summary>By name.</summary>
    public IReadOnlyList<(string Name, FigureSource Source)> Figures { get; }

    /// <summary>Types without a drawing, and whose they borrow.</summary>
    public IEnumerable<(string Type, string Lender)> Borrowed =>
        Figures.Where(it => it.Name != it.Source.Name).Select(it => (it.Name, it.Source.Name));

    public Roster(Sources sources)
    {
        this.sources = sources;
        Bodies = new Bodies(sources);
        var palette = new Palette(sources);
        Figures = [];
        if (!sources.AreWhole)
            return;
        var reader = new FigureReader(sources, palette);
        var drawn = sources.Files(FigureSource.Folder, "*.svg").AsParallel().AsOrdered()
            .Select(file => reader.Read(Path.GetFileNameWithoutExtension(file))).OfType<FigureSource>().ToDictionary(figure => figure.Name);
        Figures = [.. drawn.Select(it => (it.Key, it.Value)).Concat(Borrow(drawn)).OrderBy(it => it.Item1, StringComparer.Ordinal)];
    }

    bool IsDrawn(string name) => sources.Has(FigureSource.FileOf(name));

    IEnumerable<(string, FigureSource)> Borrow(Dictionary<string, FigureSource> drawn)
    {
        foreach (string type in Bodies.Types.Union(Bodies.StandIns.Keys).Where(type => !IsDrawn(type)))
        {
            string lender = Bodies.Lender(type, IsDrawn);
            if (lender == type)
                sources.Faults.Add(Bodies.File, $"{type} has neither a figure nor a row in {Bodies.StandInFile}");
            else if (!IsDrawn(lender))
                sources.Faults.Add(Bodies.StandInFile, $"{type} borrows {lender}, which isn't drawn");
            else if (drawn.TryGetValue(lender, out var figure))
                yield return (type, figure);
        }
    }
}
