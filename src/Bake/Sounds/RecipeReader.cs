/*
 * Parses the text of one recipe line by line, checks it and builds the SoundRecipe that
 * SoundFolder bakes. Settings come first; a line that ends in a colon opens a layer, and the lines
 * after it belong to the newest layer. A fault doesn't stop the reading: it is reported, and at
 * the end the recipe is also checked as a whole. The settings, the layers and the fault flag live
 * in fields that are never reset, so a reader serves one recipe only.
 */
namespace Skelmoor.Bake;

/// <summary>Reads a recipe and reports all errors in it with their lines.</summary>
sealed class RecipeReader(string file, Faults faults)
{
    /// <summary>The layer with the steps for the sum of all others.</summary>
    const string MasterLayer = "all";

    /// <summary>The settings before the first layer, with their limits.</summary>
    static readonly Dictionary<string, (SoundValueKind Kind, double Min, double Max)> headerFields = new()
    {
        ["loudness"] = (SoundValueKind.Decibels, -60, -10),
        ["length"] = (SoundValueKind.Seconds, 0.05, 30),
        ["loop"] = (SoundValueKind.Seconds, 0.05, 30),
        ["takes"] = (SoundValueKind.Number, 1, 9),
    };

    readonly Dictionary<string, double> header = [];
    readonly List<SoundLayer> layers = [];

    /// <summary>The line being read; 0 for faults of the whole recipe.</summary>
    int line;

    /// <summary>
    /// Set by ReportFault and never cleared, so a single fault makes the result null although the
    /// reading goes on.
    /// </summary>
    bool hasFault;

    /// <summary>Reads a recipe; null if something is wrong with it.</summary>
    public SoundRecipe? Read(string text)
    {
        foreach (string rawLine in text.Split('\n'))
        {
            line++;

            // Trim also removes the \r of Windows line ends, which would otherwise hide the colon
            // that ends a layer's name.
            string content = rawLine.Trim();
            if (content == "" || content[0] == '#')
                continue;

            if (content.EndsWith(':'))
                BeginLayer(content[..^1]);
            else
                Read(content.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        }

        line = 0;
        CheckRecipe();
        return hasFault ? null : CreateRecipe();
    }

    /// <summary>
    /// Checks what no single line can show. It runs after the last line, even if there were faults
    /// before.
    /// </summary>
    void CheckRecipe()
    {
        Require(header.ContainsKey("loudness"), "loudness is missing");
        Require(header.ContainsKey("length") != header.ContainsKey("loop"), "either length or loop is required, but not both");
        Require(layers.Any(layer => layer.Name != MasterLayer), "there is no layer");

        foreach (var layer in layers)
            Require(layer.Steps.Count > 0, $"the layer \"{layer.Name}\" is empty");

        // Without length and loop, the end stays at the largest double, so that the missing
        // setting doesn't cause faults about start times as well.
        double length = header.GetValueOrDefault("length", double.MaxValue);
        double end = header.GetValueOrDefault("loop", length);
        foreach (var layer in layers)
        {
            // A layer without start times passes, because TrueForAll is true for an empty list. A
            // start exactly at the end fails.
            bool startsInTime = layer.StartTimes.TrueForAll(start => GetValue(start) < end);
            Require(startsInTime, $"the layer \"{layer.Name}\" starts after the end of the sound");
        }

        if (header.ContainsKey("loop"))
            Require(layers.Exists(IsInSecondHalf), "the second half of the loop is silent");

        // A layer without start times plays from the start for the whole loop, so it passes.
        // Otherwise its latest start decides: in a loop of 4 s, starts at 0.5 and 2 pass, but 0.5
        // and 1.9 don't.
        bool IsInSecondHalf(SoundLayer layer) =>
            layer.Name != MasterLayer && (layer.StartTimes.Count == 0 || layer.StartTimes.Max(GetValue) >= end / 2);
    }

    /// <summary>
    /// Needs a recipe without faults: CheckRecipe has then made sure of the loudness and of either
    /// length or loop, so the lookups by key can't throw.
    /// </summary>
    SoundRecipe CreateRecipe()
    {
        bool loops = header.TryGetValue("loop", out double length);
        return new SoundRecipe(
            Path.GetFileNameWithoutExtension(file),
            loops ? length : header["length"],
            loops,
            header["loudness"],
            Takes: (int)header.GetValueOrDefault("takes", 1),
            Layers: [.. layers.Where(layer => layer.Name != MasterLayer)],
            MasterSteps: layers.Find(layer => layer.Name == MasterLayer)?.Steps ?? []);
    }

    void BeginLayer(string name)
    {
        Require(layers.All(layer => layer.Name != name), $"duplicate layer \"{name}\"");
        // A duplicate is added too, so that the lines below it are checked as steps of a layer of
        // their own.
        layers.Add(new SoundLayer(name, StartTimes: [], Steps: []));
    }

    /// <summary>
    /// Chooses by the first word what a line means. There is at least one word, because blank lines
    /// are skipped earlier. Until a layer begins, each line is taken as a setting.
    /// </summary>
    void Read(string[] parts)
    {
        if (layers.Count == 0)
            ReadHeader(parts);
        else if (parts[0] == "at")
            ReadStarts(layers[^1], parts[1..]);
        else if (StepKind.All.TryGetValue(parts[0], out var kind))
            ReadStep(layers[^1], kind, parts[1..]);
        else
            ReportFault($"unknown step \"{parts[0]}\"");
    }

    void ReadHeader(string[] parts)
    {
        if (parts.Length != 2 || !headerFields.TryGetValue(parts[0], out var field))
        {
            ReportFault($"expected {string.Join(", ", headerFields.Keys)} with one value each, or a layer");
            return;
        }

        // NaN is outside all limits
        double value = SoundValue.Parse(parts[1], field.Kind) is { } given ? GetValue(given) : double.NaN;
        Require(value >= field.Min && value <= field.Max, $"{parts[0]} can't be \"{parts[1]}\"");
        // Stored even if it was refused, so that CheckRecipe doesn't report the setting as missing
        // too.
        header[parts[0]] = value;
    }

    /// <summary>Returns a value at its start. Its random part is the same on each call.</summary>
    static double GetValue(SoundValue value)
    {
        var curve = value.CreateCurve(new Random(0), startIndex: 0);
        return curve(0);
    }

    /// <summary>
    /// Start times add up over several words and several lines with "at". SoundGenerator plays the
    /// layer once for each of them.
    /// </summary>
    void ReadStarts(SoundLayer layer, string[] parts)
    {
        Require(layer.Name != MasterLayer, $"\"{MasterLayer}\" can't have start times");

        foreach (string word in parts)
        {
            if (SoundValue.Parse(word, SoundValueKind.Seconds) is { } start)
                layer.StartTimes.Add(start);
            else
                ReportFault($"\"{word}\" is not a time");
        }
    }

    void ReadStep(SoundLayer layer, StepKind kind, string[] parts)
    {
        // In the master layer no step counts as the beginning, so sources are refused there and a
        // modifier may come first.
        bool isBeginning = layer.Steps.Count == 0 && layer.Name != MasterLayer;
        Require(kind.IsSource || !isBeginning, $"a layer can't start with \"{kind.Name}\", which makes no sound");
        Require(!kind.IsSource || isBeginning, $"\"{kind.Name}\" must be the first step of a layer");

        // by place or by name: "140Hz" or "pitch=140Hz"
        var given = new Dictionary<StepParameter, string>();
        for (int i = 0; i < parts.Length; i++)
        {
            string[] sides = parts[i].Split('=');
            // A word without a name is matched by its index among all words, including named ones.
            // In "fall 2s hold=1s", 2s is the time, hold is set by its name and rise keeps its
            // default.
            var parameter = sides.Length == 1
                ? kind.Parameters.ElementAtOrDefault(i)
                : kind.Parameters.FirstOrDefault(it => it.Name == sides[0]);
            if (parameter == null)
                ReportFault($"{kind.Name} has no parameter for \"{parts[i]}\"");
            else
                given[parameter] = sides[^1];
        }

        var step = new SoundStep(kind, Values: [], Words: []);
        // Goes through all parameters and not just the given ones, so that defaults are parsed
        // like written values and missing ones are noticed.
        foreach (var parameter in kind.Parameters)
            SetParameter(step, parameter, given.GetValueOrDefault(parameter, parameter.Default));

        // Added even with faults. Otherwise the next step would be taken for the beginning, or the
        // layer would be reported as empty.
        layer.Steps.Add(step);
    }

    /// <summary>
    /// Puts a parameter with choices into Words and any other into Values, both under the
    /// parameter's name. A text that can't be parsed is reported as missing if it is empty, and as
    /// invalid otherwise.
    /// </summary>
    void SetParameter(SoundStep step, StepParameter parameter, string text)
    {
        if (parameter.Choices is { } choices)
        {
            Require(choices.Contains(text), $"{step.Kind.Name} needs a {parameter.Name}: {string.Join(", ", choices)}");
            step.Words[parameter.Name] = text;
        }
        else if (SoundValue.Parse(text, parameter.Kind) is { } value)
            step.Values[parameter.Name] = value;
        else if (text == "")
            ReportFault($"{step.Kind.Name} needs a {parameter.Name}");
        else
            ReportFault($"{step.Kind.Name}: \"{text}\" is not a valid {parameter.Name}");
    }

    void Require(bool condition, string fault)
    {
        if (!condition)
            ReportFault(fault);
    }

    void ReportFault(string reason)
    {
        hasFault = true;
        faults.Add(file, line > 0 ? $"line {line}: {reason}" : reason);
    }
}
