namespace Skelmoor.Workbench;

/// <summary>
/// Something that the <see cref="ScriptedPlayer"/> pursues. When the map is open, and on each screen that opens, the player tries all
/// goals in order. Derived classes are registered automatically.
/// </summary>
abstract class Goal
{
    protected ScriptedPlayer Player { get; private set; } = null!;

    /// <summary>Goals with a lower number are tried earlier.</summary>
    public virtual int Order => 50;

    /// <summary>
    /// How often the player may begin this goal between two battles. Afterwards he ignores it, even if its button has had no effect.
    /// </summary>
    public virtual int MaxTries => 6;

    /// <summary>Called after a restart of the game.</summary>
    public virtual void OnRestart() { }

    /// <summary>Takes the first step towards the goal, while no screen covers the map.</summary>
    /// <returns>false if there is nothing to do</returns>
    public virtual bool Begin() => false;

    /// <summary>Presses something on the top screen.</summary>
    /// <returns>false if the screen doesn't belong to the goal, or nothing is left to press</returns>
    public virtual bool HandleScreen(CommonMenu screen) => false;

    /// <summary>Does something in a battle other than playing cards.</summary>
    /// <returns>false if there is nothing to do now</returns>
    public virtual bool Fight(GameController battle) => false;

    public static IReadOnlyList<Goal> CreateAll(ScriptedPlayer player)
    {
        var types = typeof(Goal).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Goal)) && !type.IsAbstract);
        var goals = types.Select(type => Create(type, player));
        return [.. goals.OrderBy(it => it.Order).ThenBy(it => it.GetType().Name, StringComparer.Ordinal)];
    }

    static Goal Create(Type type, ScriptedPlayer player)
    {
        var goal = GameTypes.Create<Goal>(type);
        goal.Player = player;
        return goal;
    }
}
