using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <summary>Reads figures and checks that their parts fit their rig.</summary>
public sealed class FigureReader(Sources sources, Palette palette)
{
    /// <summary>Rigs by name. Lazy, so that each is read only once, even if several threads need it at the same time.</summary>
    readonly ConcurrentDictionary<string, Lazy<Rig>> rigs = [];

    /// <summary>Reads a figure. Reports faults, and returns null if its drawing can't be used.</summary>
    public FigureSource? Read(string name)
    {
        string file = FigureSource.GetFile(name);

        void Report(string reason) => sources.Faults.Add(file, reason);

        if (sources.ReadSvg(file) is not { } own)
            return null;

        foreach (string color in palette.FindUnknownColors(own.ToString()))
            Report($"colour {color} is not in the palette");

        if (Compose(name, own, derivedNames: [], Report, out var lineage) is not { } root)
            return null;

        // a figure can't be used if its base can't; reading the base reports that in the base's own file
        bool hasBase = lineage.Count > 1;
        bool isBaseValid = !hasBase || Read(lineage[1]) != null;
        if (!isBaseValid)
            return null;

        bool hasValidViewBox = sources.ReadViewBox(file, root) != null;
        if (!hasValidViewBox)
            return null;

        string rigName = (string?)root.Attribute("data-rig") ?? "";
        if (!sources.Has(Rig.GetFile(rigName)))
        {
            Report($"unknown rig \"{rigName}\"");
            return null;
        }

        var lazyRig = rigs.GetOrAdd(rigName, it => new Lazy<Rig>(() => new Rig(sources, it)));
        var rig = lazyRig.Value;
        if (!rig.IsValid)
            return null;

        // only the figure's own parts must fit: its base may have parts that this rig ignores
        foreach (string part in GetGroups(own).Select(GetId))
        {
            if (rig.HasBones && !rig.Bones.Any(bone => bone.Id == part))
                Report($"part \"{part}\" is not in the rig {rig.Name}");
        }

        if (ReadParts(rig, root, Report) is not { } parts)
            return null;

        // a figure's own type and those of its bases are styles, too
        string styleNames = (string?)root.Attribute("data-style") ?? "";
        string[] styles =
            [.. lineage.Select(Bodies.RemoveSkinNumber), .. styleNames.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        return new FigureSource(name, rig, root, styles, parts);
    }

    /// <summary>
    /// Returns the complete drawing of a figure. If it has a base, that is the recoloured base with some parts replaced; null if the
    /// base can't be used.
    /// </summary>
    /// <param name="derivedNames">the figures that are based on this one</param>
    /// <param name="lineage">the figure and its bases, the nearest first</param>
    XElement? Compose(string name, XElement own, string[] derivedNames, Action<string> report, out List<string> lineage)
    {
        lineage = [name];
        if ((string?)own.Attribute("data-base") is not { } baseName)
            return own;

        derivedNames = [.. derivedNames, name];
        if (derivedNames.Contains(baseName))
        {
            report($"is based on itself through \"{baseName}\"");
            return null;
        }

        if (!sources.Has(FigureSource.GetFile(baseName)))
        {
            report($"is based on \"{baseName}\", which doesn't exist");
            return null;
        }

        if (sources.ReadSvg(FigureSource.GetFile(baseName)) is not { } baseDrawing)
            return null;

        // the base's faults are reported in its own file
        if (Compose(baseName, baseDrawing, derivedNames, report: delegate { }, out var baseLineage) is not { } baseRoot)
            return null;

        lineage.AddRange(baseLineage);

        string swaps = (string?)own.Attribute("data-recolour") ?? "";
        string recoloredSvg = palette.Recolor(baseRoot.ToString(SaveOptions.DisableFormatting), swaps, report);
        var root = XElement.Parse(recoloredSvg);
        foreach (var attribute in own.Attributes().Where(it => !it.IsNamespaceDeclaration && it.Name != "data-base"))
            root.SetAttributeValue(attribute.Name, attribute.Value);

        foreach (var group in own.Elements())
        {
            var baseGroup = root.Elements().FirstOrDefault(it => GetId(it) != "" && GetId(it) == GetId(group));
            if (baseGroup == null)
                root.Add(group);
            else
                baseGroup.ReplaceWith(group);
        }

        return root;
    }

    /// <summary>Reads the parts in drawing order; null if one is faulty or missing. An empty group omits a part.</summary>
    static FigurePart[]? ReadParts(Rig rig, XElement root, Action<string> report)
    {
        // the figure's own parts replace those that the rig draws for all its figures
        var groups = new Dictionary<string, XElement>();
        foreach (var group in rig.Parts.Concat(GetGroups(root)))
            groups[GetId(group)] = group;

        var partIds = rig.HasBones ? rig.Bones.Select(bone => bone.Id) : groups.Keys;
        string[] drawnIds = [.. partIds.Where(id => groups.TryGetValue(id, out var group) && group.HasElements)];
        FigurePart[] parts = [.. drawnIds.Select(id => ReadPart(id, groups[id], report)).OfType<FigurePart>()];
        bool isComplete = CheckBones(rig, drawnIds, report);
        return isComplete && parts.Length == drawnIds.Length ? parts : null;
    }

    static FigurePart? ReadPart(string id, XElement group, Action<string> report)
    {
        float[]? pivot = Sources.ParseFloats((string?)group.Attribute("data-pivot"), count: 2);
        float[]? end = Sources.ParseFloats((string?)group.Attribute("data-end"), count: 2);
        if (pivot == null)
        {
            // an invalid one has been reported already
            if (group.Attribute("data-pivot") == null)
                report($"part {id} has no data-pivot");

            return null;
        }

        bool isHidden = group.Attribute("display") != null;
        // a hidden part needs a picture too
        var visibleGroup = new XElement(group);
        visibleGroup.SetAttributeValue("display", null);
        return new FigurePart(id, (string?)group.Attribute("data-parent"), visibleGroup, pivot, end, isHidden);
    }

    static bool CheckBones(Rig rig, string[] drawnIds, Action<string> report)
    {
        bool areAllDrawn = true;
        foreach (var bone in rig.Bones)
        {
            bool isDrawn = drawnIds.Contains(bone.Id);
            if (!isDrawn && !bone.Optional)
            {
                report($"part {bone.Id} is missing");
                areAllDrawn = false;
            }

            // missing parents that aren't optional are reported anyway
            bool isParentOptional = rig.Bones.Any(it => it.Id == bone.Parent && it.Optional);
            if (isDrawn && isParentOptional && !drawnIds.Contains(bone.Parent))
            {
                report($"part {bone.Id} needs its parent {bone.Parent}, which isn't drawn");
                areAllDrawn = false;
            }
        }

        return areAllDrawn;
    }

    static IEnumerable<XElement> GetGroups(XElement root) => root.Elements().Where(it => it.Name.LocalName == "g");

    static string GetId(XElement element) => (string?)element.Attribute("id") ?? "";
}
