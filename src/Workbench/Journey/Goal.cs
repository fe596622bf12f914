namespace Skelmoor.Workbench;

/// <summary>
/// One thing that the <see cref="ScriptedPlayer"/> cares for. The player asks all goals in their order when the map is open, and again on
/// each screen that opens.
/// </summary>
abstract class Goal
{
    protected ScriptedPlayer Player { get; private set; } = null!;

    /// <summary>Goals with a lower number are asked earlier.</summary>
    public virtual int Order => 50;

    /// <summary>How often the player begins this goal between two battles, before leaving it alone.</summary>
    public virtual int MostTries => 6;

    /// <summary>Called when the game has started anew.</summary>
    public virtual void WakeUp() { }

    /// <summary>Takes the first step towards the goal, on the bare map.</summary>
    /// <returns>false if there is nothing to do</returns>
    public virtual bool Begin() => false;

    /// <summary>Presses something on the screen that lies on top.</summary>
    /// <returns>false if the screen isn't the goal's own, or has nothing left to press</returns>
    public virtual bool GoOn(CommonMenu screen) => false;

    /// <summary>Does something in a battle that needs more than its cards played.</summary>
    /// <returns>false if there is nothing to do now</returns>
    public virtual bool Fight(GameController battle) => false;

    public static IReadOnlyList<Goal> FindAll(ScriptedPlayer player)
    {
        var types = typeof(Goal).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Goal)) && !type.IsAbstract);
        var goals = types.Select(type => Make(type, player));
        return [.. goals.OrderBy(static it => it.Order).ThenBy(static it => it.GetType().Name, StringComparer.Ordinal)];
    }

    static Goal Make(Type type, ScriptedPlayer player)
    {
        var goal = GameTypes.Make<Goal>(type);
        goal.Player = player;
        return goal;
    }
}
