namespace Skelmoor.Bake;

/// <summary>Reads a recipe and reports all errors in it with their lines.</summary>
sealed class RecipeReader(string file, Faults faults)
{
    /// <summary>The layer with the steps for the sum of all others.</summary>
    const string Together = "all";

    /// <summary>The settings before the first layer, with their limits.</summary>
    static readonly Dictionary<string, (Measure Measure, double Least, double Most)> headings = new()
    {
        ["loudness"] = (Measure.Decibels, -60, -10),
        ["length"] = (Measure.Seconds, 0.05, 30),
        ["loop"] = (Measure.Seconds, 0.05, 30),
        ["takes"] = (Measure.Number, 1, 9),
    };

    readonly Dictionary<string, double> head = [];
    readonly List<SoundLayer> layers = [];
    int line;
    bool hasFault;

    /// <summary>Reads a recipe; null if something is wrong with it.</summary>
    public SoundRecipe? Read(string text)
    {
        foreach (string written in text.Split('\n'))
        {
            line++;
            string content = written.Trim();
            if (content == "" || content[0] == '#')
                continue;
            if (content.EndsWith(':'))
                Begin(content[..^1]);
            else
                Read(content.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        }
        line = 0;
        CheckWhole();
        return hasFault ? null : Recipe();
    }

    void CheckWhole()
    {
        Demand(head.ContainsKey("loudness"), "it needs a loudness");
        Demand(head.ContainsKey("length") != head.ContainsKey("loop"), "it needs either a length or a loop");
        Demand(layers.Any(layer => layer.Name != Together), "it has no layer");
        foreach (var layer in layers)
            Demand(layer.Steps.Count > 0, $"the layer \"{layer.Name}\" is empty");
        double end = head.GetValueOrDefault("loop", head.GetValueOrDefault("length", double.MaxValue));
        foreach (var layer in layers)
            Demand(layer.Starts.TrueForAll(start => ValueOf(start) < end), $"the layer \"{layer.Name}\" sounds after its end");
        if (head.ContainsKey("loop"))
            Demand(layers.Exists(IsInSecondHalf), "the second half of its loop is silent");

        bool IsInSecondHalf(SoundLayer layer) =>
            layer.Name != Together && (layer.Starts.Count == 0 || layer.Starts.Max(ValueOf) >= end / 2);
    }

    SoundRecipe Recipe()
    {
        bool loops = head.TryGetValue("loop", out double length);
        return new SoundRecipe(
            Path.GetFileNameWithoutExtension(file),
            loops ? length : head["length"],
            loops,
            head["loudness"],
            Takes: (int)head.GetValueOrDefault("takes", 1),
            Layers: [.. layers.Where(layer => layer.Name != Together)],
            Together: layers.Find(layer => layer.Name == Together)?.Steps ?? []);
    }

    void Begin(string name)
    {
        Demand(layers.All(layer => layer.Name != name), $"there are two layers \"{name}\"");
        layers.Add(new SoundLayer(name, [], []));
    }

    void Read(string[] words)
    {
        if (layers.Count == 0)
            ReadHead(words);
        else if (words[0] == "at")
            ReadStarts(layers[^1], words[1..]);
        else if (StepKind.All.TryGetValue(words[0], out var kind))
            ReadStep(layers[^1], kind, words[1..]);
        else
            Fault($"nobody knows \"{words[0]}\"");
    }

    void ReadHead(string[] words)
    {
        if (words.Length != 2 || !headings.TryGetValue(words[0], out var heading))
        {
            Fault($"before the first layer stand {string.Join(", ", headings.Keys)}, each with one value");
            return;
        }
        double value = SoundValue.Parse(words[1], heading.Measure) is { } given ? ValueOf(given) : double.NaN;
        Demand(value >= heading.Least && value <= heading.Most, $"{words[0]} can't be \"{words[1]}\"");
        head[words[0]] = value;
    }

    static double ValueOf(SoundValue value) => value.Draw(new Random(0), 0)(0);

    void ReadStarts(SoundLayer layer, string[] words)
    {
        Demand(layer.Name != Together, $"\"{Together}\" has no time of its own");
        foreach (string word in words)
        {
            if (SoundValue.Parse(word, Measure.Seconds) is { } start)
                layer.Starts.Add(start);
            else
                Fault($"\"{word}\" is no time");
        }
    }

    void ReadStep(SoundLayer layer, StepKind kind, string[] words)
    {
        bool isBeginning = layer.Steps.Count == 0 && layer.Name != Together;
        Demand(kind.IsSource || !isBeginning, $"a layer begins with what sounds, and \"{kind.Name}\" doesn't");
        Demand(!kind.IsSource || isBeginning, $"\"{kind.Name}\" can only begin a layer");
        // by place or by name: "140Hz" or "pitch=140Hz"
        var given = new Dictionary<StepParameter, string>();
        for (int i = 0; i < words.Length; i++)
        {
            string[] sides = words[i].Split('=');
            var parameter = sides.Length == 1
                ? kind.Parameters.ElementAtOrDefault(i)
                : kind.Parameters.FirstOrDefault(it => it.Name == sides[0]);
            if (parameter == null)
                Fault($"{kind.Name} has no use for \"{words[i]}\"");
            else
                given[parameter] = sides[^1];
        }
        var step = new SoundStep(kind, [], []);
        foreach (var parameter in kind.Parameters)
            SetParameter(step, parameter, given.GetValueOrDefault(parameter, parameter.Usual));
        layer.Steps.Add(step);
    }

    void SetParameter(SoundStep step, StepParameter parameter, string text)
    {
        if (parameter.Choice is { } choice)
        {
            Demand(choice.Contains(text), $"{step.Kind.Name} needs a {parameter.Name}: {string.Join(", ", choice)}");
            step.Words[parameter.Name] = text;
        }
        else if (SoundValue.Parse(text, parameter.Measure) is { } value)
            step.Values[parameter.Name] = value;
        else if (text == "")
            Fault($"{step.Kind.Name} needs a {parameter.Name}");
        else
            Fault($"{step.Kind.Name}: \"{text}\" is no {parameter.Name}");
    }

    void Demand(bool isRight, string fault)
    {
        if (!isRight)
            Fault(fault);
    }

    void Fault(string reason)
    {
        hasFault = true;
        faults.Add(file, line > 0 ? $"line {line}: {reason}" : reason);
    }
}
