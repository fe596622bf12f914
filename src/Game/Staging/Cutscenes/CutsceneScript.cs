namespace Skelmoor;

/// <summary>Defines the contents of a cutscene. Derived classes are found by their <see cref="Names"/>.</summary>
public abstract class CutsceneScript
{
    static readonly Dictionary<string, CutsceneScript> scripts = typeof(CutsceneScript).Assembly.GetTypes()
        .Where(it => it.IsSubclassOf(typeof(CutsceneScript)))
        .Select(GameTypes.Create<CutsceneScript>)
        .SelectMany(script => script.Names.Select(name => (name, script)))
        .ToDictionary();

    public static IEnumerable<string> AllNames => scripts.Keys;

    public static IEnumerable<TimedText> TimedTexts => scripts.Values.Distinct().SelectMany(script => script.Lines)
        .Select(line => new TimedText(line.Value, line.End - line.Start - TLBalloon.FadeTimeSec));

    /// <summary>The names of the script's cutscenes.</summary>
    protected abstract IEnumerable<string> Names { get; }

    /// <summary>What is said in the script's cutscenes: the keys of the texts, with their times.</summary>
    protected abstract IEnumerable<TimelineClip<string>> Lines { get; }

    public static CutsceneScript? Find(CutsceneManager.CutsceneId id) => scripts.GetValueOrDefault(id.ToString());

    /// <summary>Adds the actors and actions to the cutscene, with their times.</summary>
    public abstract void Build(Cutscene scene);
}
