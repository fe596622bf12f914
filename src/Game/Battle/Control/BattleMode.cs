namespace Skelmoor;

/// <summary>
/// What one kind of battle does differently from the others: its teams, its beginning, its end and its scenery. The
/// <see cref="GameController"/> makes a new one for each battle. A class that derives from this one is found by its <see cref="Id"/>.
/// </summary>
public abstract partial class BattleMode
{
    static readonly Dictionary<GameController.Mode, BattleMode> examples = GameTypes.DerivedFrom<BattleMode>()
        .Select(GameTypes.Make<BattleMode>)
        .ToDictionary(static it => it.Id);

    /// <summary>One of each mode, without a battle, for code that must know its rules before a battle begins.</summary>
    public static IReadOnlyDictionary<GameController.Mode, BattleMode> Examples => examples;

    public abstract GameController.Mode Id { get; }

    /// <summary>The colour that lies over the whole picture; null in plain daylight.</summary>
    public virtual Color? OverlayColor => null;

    /// <summary>The music with which the battle opens; null if the mode starts its own.</summary>
    public virtual AudioPlayer.MusicTrack? Music => AudioPlayer.MusicTrack.Battle;

    /// <summary>The units and things that the player may hire.</summary>
    public virtual IReadOnlyList<CreatureType> Deck => GameController.Settings.PlayerDeck;

    protected GameController Battle { get; private set; } = null!;

    public static BattleMode Make(GameController.Mode id, GameController battle)
    {
        if (!examples.TryGetValue(id, out var example))
            throw new InvalidOperationException("Unexpected game mode. " + id);
        var mode = GameTypes.Make<BattleMode>(example.GetType());
        mode.Battle = battle;
        return mode;
    }

    /// <summary>Makes the teams, and the managers that not every battle has.</summary>
    public abstract void Assemble();

    /// <summary>Makes the backdrop and all else that is only there to be seen. Not called without a window.</summary>
    public abstract void DressStage(BattleStage stage);

    /// <summary>Adds what the mode wants to show over the battle, beside the usual interface.</summary>
    public virtual void DressHud(CanvasHudBattle hud) { }

    /// <summary>Begins the fight. Called in the first fixed step.</summary>
    public abstract void Begin();

    /// <summary>
    /// Writes the outcome into the player's progress and saves. Called as soon as the battle is decided, except in trials.
    /// </summary>
    public abstract void RecordResult();

    /// <summary>What the player loses if he leaves before the end, in words.</summary>
    public virtual string LostByLeaving => Texts.Get("gui.menu.pause.losesFight");

    /// <summary>
    /// Called when the player leaves from the pause before the battle is decided. A mode that ends the battle here shows its result, too.
    /// </summary>
    public virtual void Abandon() { }

    /// <summary>Plays what happens on the road between the decision and the result screen, in fixed steps.</summary>
    public abstract IEnumerator<float> CoEndScenario();

    public abstract void PresentResult(MenuManager menus);

    /// <summary>Called when the battle's scene goes. The mode must stop listening to what outlives it.</summary>
    public virtual void Dispose() { }
}
