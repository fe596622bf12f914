namespace Skelmoor;

/// <summary>
/// What one kind of battle does differently from the others: its teams, its beginning, its end and its scenery. The
/// <see cref="GameController"/> makes a new one for each battle. A class that derives from this one is found by its <see cref="Id"/>.
/// </summary>
public abstract partial class BattleMode
{
    static readonly Dictionary<GameController.Mode, BattleMode> examples = GameTypes.DerivedFrom<BattleMode>()
        .Select(static it => (BattleMode)Activator.CreateInstance(it)!)
        .ToDictionary(static it => it.Id);

    /// <summary>One of each, without a battle, for whoever wants to know their rules before one begins.</summary>
    public static IReadOnlyDictionary<GameController.Mode, BattleMode> Examples => examples;

    public abstract GameController.Mode Id { get; }

    /// <summary>The light over the whole picture; none is plain day.</summary>
    public virtual Color? OverlayColor => null;

    /// <summary>The music with which the battle opens; none if the mode sees to that itself.</summary>
    public virtual AudioPlayer.MusicTrack? Music => AudioPlayer.MusicTrack.Battle;

    /// <summary>The units and things that the player may hire.</summary>
    public virtual IReadOnlyList<CreatureType> Deck => GameController.Settings.PlayerDeck;

    protected GameController Battle { get; private set; } = null!;

    public static BattleMode Make(GameController.Mode id, GameController battle)
    {
        if (!examples.TryGetValue(id, out var example))
            throw new InvalidOperationException("Unexpected game mode. " + id);
        var mode = (BattleMode)Activator.CreateInstance(example.GetType())!;
        mode.Battle = battle;
        return mode;
    }

    /// <summary>Makes the teams, and the managers that not every battle has.</summary>
    public abstract void Assemble();

    /// <summary>The backdrop and whatever else is only there to be seen. A battle without a window has none.</summary>
    public abstract void DressStage(BattleStage stage);

    /// <summary>What the mode lays over the battle, once the usual interface stands.</summary>
    public virtual void DressHud(CanvasHudBattle hud) { }

    /// <summary>Begins the battle, with its first fixed step.</summary>
    public abstract void Begin();

    /// <summary>Writes the outcome into the player's progress and saves, the moment it is decided. Trials aren't recorded.</summary>
    public abstract void RecordResult();

    /// <summary>What the player gives up who leaves before the end, in words.</summary>
    public virtual string LostByLeaving => Texts.Get("gui.menu.pause.losesFight");

    /// <summary>
    /// The player leaves from the pause, before it is decided. A mode that ends the battle with this shows its result, too.
    /// </summary>
    public virtual void Abandon() { }

    /// <summary>What happens on the road between the decision and the result screen, in fixed steps.</summary>
    public abstract IEnumerator<float> CoEndScenario();

    public abstract void PresentResult(MenuManager menus);

    /// <summary>Goes with the battle: the mode stops listening to what outlives that.</summary>
    public virtual void Dispose() { }
}
