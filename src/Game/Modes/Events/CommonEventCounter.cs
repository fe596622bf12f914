namespace Skelmoor;

/// <summary>Counts what an event rewards, from the start of its battle until the battle is decided.</summary>
public abstract class CommonEventCounter : IDisposable
{
    public event Action<CommonEventCounter> ScoreChanged = delegate { };

    /// <summary>The name of the bar's icon.</summary>
    public abstract string IconName { get; }

    /// <summary>The number on the bar; by default the score.</summary>
    public virtual int BarScore => ScoreInCurrentBattle;

    public int ScoreInCurrentBattle
    {
        get;
        protected set
        {
            field = value;
            ScoreChanged(this);
        }
    }

    /// <summary>Whether points still count. Units killed when the base explodes earn nothing.</summary>
    protected static bool IsCounting => GameController.Instance.IsInProgress;

    public virtual void Dispose() { }
}

/// <summary>Counts each unit that dies and isn't on the player's side.</summary>
public class KillEventCounter : CommonEventCounter
{
    public override string IconName => "bar_kills";

    public KillEventCounter() => Events.Instance.UnitKilled += OnUnitKilled;

    public override void Dispose() => Events.Instance.UnitKilled -= OnUnitKilled;

    protected virtual bool Counts(CommonUnitBehaviour unit) => unit.Team != UnitTeam.Left;

    protected virtual void Count() => ScoreInCurrentBattle++;

    void OnUnitKilled(CommonUnitBehaviour unit)
    {
        if (IsCounting && Counts(unit))
            Count();
    }
}
