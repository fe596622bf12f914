/*
 * Walks through a parsed drawing and hands a message to the caller's callback for each unsupported
 * element and faulty attribute. Run first gathers the ids, then FindFault tests one attribute at a
 * time and returns only its first fault, so one attribute gives at most one message. Numbers are
 * judged by Sources.ParseFloats and paths by Skia's parser.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Finds faults that a renderer doesn't report: misspelt names, incomplete paths, missing gradients.</summary>
static partial class SvgCheck
{
    static readonly HashSet<string> elements =
        ["svg", "g", "path", "ellipse", "circle", "rect", "polygon", "defs", "linearGradient", "radialGradient", "stop", "use", "clipPath"];

    /// <summary>
    /// These values must be one number. FindFault returns right after that test, so the names
    /// needn't be repeated in otherAttributes.
    /// </summary>
    static readonly HashSet<string> numberAttributes =
    [
        "x", "y", "cx", "cy", "r", "rx", "ry", "fx", "fy", "x1", "y1", "x2", "y2",
        "width", "height", "offset", "opacity", "stop-opacity", "fill-opacity",
        "stroke-opacity", "stroke-width", "stroke-dashoffset", "data-scale", "data-lift",
    ];

    /// <summary>
    /// A valid pair goes on to the last test in FindFault, which accepts it for its "data-" prefix.
    /// </summary>
    static readonly HashSet<string> pointAttributes = ["data-pivot", "data-end"];

    static readonly HashSet<string> otherAttributes =
    [
        "id", "d", "points", "fill", "stroke", "stop-color", "transform", "gradientTransform",
        "gradientUnits", "viewBox", "href", "display", "stroke-linecap",
        "stroke-linejoin", "stroke-dasharray", "fill-rule", "clip-rule", "clip-path", "paint-order",
    ];

    public static void Run(XElement root, Action<string> report)
    {
        // All ids are gathered beforehand, because an element may refer to one that is defined
        // further down.
        var ids = root.DescendantsAndSelf().Select(it => (string?)it.Attribute("id")).OfType<string>().ToHashSet();
        foreach (var element in root.DescendantsAndSelf())
        {
            if (!elements.Contains(element.Name.LocalName))
                report($"unsupported element <{element.Name.LocalName}>");

            // LINQ to XML lists "xmlns" declarations among the attributes; without the filter they
            // would be reported as unknown.
            foreach (var attribute in element.Attributes().Where(it => !it.IsNamespaceDeclaration))
            {
                if (FindFault(attribute.Name.LocalName, attribute.Value, ids) is { } reason)
                    report(reason);
            }
        }
    }

    /// <summary>Returns what is wrong with an attribute; null if it is valid.</summary>
    static string? FindFault(string name, string value, HashSet<string> ids)
    {
        // "href" contains only the id, "#glow"; all others use "url(#glow)"
        string address = name == "href" ? $"url({value})" : value;
        // Only a value that is a reference as a whole matches: "url(#glow)" gives the id "glow".
        // For "none" the group is empty, so Success must be tested before the id counts.
        var reference = Reference().Match(address);
        string id = reference.Groups["id"].Value;
        if (reference.Success && !ids.Contains(id))
            return $"{name} refers to #{id}, which doesn't exist";

        if (numberAttributes.Contains(name))
        {
            // A percentage passes, as "50%" is parsed as "50". An empty value or "1 2" fails,
            // because exactly one number is wanted.
            bool isNumber = Sources.ParseFloats(value.TrimEnd('%'), count: 1) != null;
            return isNumber ? null : $"\"{value}\" in {name} is not a number";
        }

        if (pointAttributes.Contains(name) && Sources.ParseFloats(value, count: 2) == null)
            return $"\"{value}\" in {name} is not two numbers";

        if (name == "d" && !IsPath(value))
        {
            string beginning = value.Length > 40 ? value[..40] + "..." : value;
            return $"invalid path \"{beginning}\"";
        }

        bool isKnown = otherAttributes.Contains(name) || name.StartsWith("data-", StringComparison.Ordinal);
        return isKnown ? null : $"unknown attribute {name}";
    }

    static bool IsPath(string text)
    {
        // Skia returns null for data that it can't parse. Otherwise the path holds native memory,
        // which is released here.
        using var path = SKPath.ParseSvgPathData(text);
        return path != null;
    }

    [GeneratedRegex(@"^url\(#(?<id>[^)]+)\)$")]
    private static partial Regex Reference();
}
