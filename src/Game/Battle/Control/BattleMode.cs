namespace Skelmoor;

/// <summary>
/// What one kind of battle does differently from the others: its teams, start, end and scenery. <see cref="GameController"/> creates one
/// for each battle. Derived classes are found by their <see cref="Id"/>.
/// </summary>
public abstract partial class BattleMode
{
    static readonly Dictionary<GameController.Mode, BattleMode> instances = GameTypes.GetDerivedTypes<BattleMode>()
        .Select(GameTypes.Create<BattleMode>)
        .ToDictionary(it => it.Id);

    /// <summary>One instance of each mode, for code that needs its rules outside a battle.</summary>
    public static IReadOnlyDictionary<GameController.Mode, BattleMode> Instances => instances;

    public abstract GameController.Mode Id { get; }

    /// <summary>The colour that tints the whole picture; null in plain daylight.</summary>
    public virtual Color? OverlayColor => null;

    /// <summary>The music at the start of the battle; null if the mode starts its own.</summary>
    public virtual AudioPlayer.MusicTrack? Music => AudioPlayer.MusicTrack.Battle;

    /// <summary>The units and items that the player may hire.</summary>
    public virtual IReadOnlyList<CreatureType> Deck => GameController.Settings.PlayerDeck;

    /// <summary>The battle that this mode runs. The examples in <see cref="Instances"/> have none.</summary>
    protected GameController Battle { get; private set; } = null!;

    public static BattleMode Create(GameController.Mode id, GameController battle)
    {
        if (!instances.TryGetValue(id, out var example))
            throw new InvalidOperationException("Unexpected game mode. " + id);

        var mode = GameTypes.Create<BattleMode>(example.GetType());
        mode.Battle = battle;
        return mode;
    }

    /// <summary>Creates the teams, and the managers that not every battle has.</summary>
    public abstract void CreateTeams();

    /// <summary>Creates the backdrop and everything else that is only for show. Not called without a window.</summary>
    public abstract void BuildStage(BattleStage stage);

    /// <summary>Adds the mode's own elements to the battle's interface.</summary>
    public virtual void BuildHud(CanvasHudBattle hud) { }

    /// <summary>Starts the fight. Called in the first fixed step.</summary>
    public abstract void Begin();

    /// <summary>
    /// Records the outcome in the player's progress and saves. Called as soon as the battle is decided, except in test battles.
    /// </summary>
    public abstract void RecordResult();

    /// <summary>The text that tells the player what he loses by leaving early.</summary>
    public virtual string LeaveWarning => Texts.Get("gui.menu.pause.losesFight");

    /// <summary>
    /// Called when the player leaves from the pause before the battle is decided. A mode that ends the battle here also shows its result.
    /// </summary>
    public virtual void Abandon() { }

    /// <summary>Plays everything between the decision and the result screen, in fixed steps.</summary>
    public abstract IEnumerator<float> CoEndScenario();

    public abstract void PresentResult(MenuManager menus);

    /// <summary>Called when the battle's scene is destroyed. The mode must unsubscribe from everything that outlives it.</summary>
    public virtual void Dispose() { }
}
