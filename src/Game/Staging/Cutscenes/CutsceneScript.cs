namespace Skelmoor;

/// <summary>What happens in a cutscene. A class that derives from this one is found by its <see cref="Names"/>.</summary>
public abstract class CutsceneScript
{
    static readonly Dictionary<string, CutsceneScript> scripts = typeof(CutsceneScript).Assembly.GetTypes()
        .Where(static it => it.IsSubclassOf(typeof(CutsceneScript)))
        .Select(GameTypes.Make<CutsceneScript>)
        .SelectMany(static script => script.Names.Select(name => (name, script)))
        .ToDictionary();

    public static IEnumerable<string> AllNames => scripts.Keys;

    /// <summary>The names of the cutscenes that the script builds.</summary>
    protected abstract IEnumerable<string> Names { get; }

    public static CutsceneScript? Find(CutsceneManager.CutsceneId id) => scripts.GetValueOrDefault(id.ToString());

    /// <summary>Puts up actors and actions, and gives each its time.</summary>
    public abstract void Build(Cutscene scene);
}
