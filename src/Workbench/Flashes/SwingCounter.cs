namespace Skelmoor.Workbench;

/// <summary>Counts how often a value has risen and fallen in the last second. It begins at 0.</summary>
struct SwingCounter
{
    public const int ValuesPerSecond = 30;

    /// <summary>The number of values in which changes count as simultaneous: an eighth of a second.</summary>
    const int SimultaneousValues = 4;

    const uint LastSecond = (1u << ValuesPerSecond) - 1, LastMoment = (1u << SimultaneousValues) - 1;

    /// <summary>The highest value since the last rise, or the lowest since the last fall.</summary>
    float extreme;

    /// <summary>One bit per value, which is set if it completed a rise or a fall. The lowest bit is the last value.</summary>
    uint turns;

    /// <summary>Whether the last change was a rise.</summary>
    public bool IsUp { get; private set; }

    /// <summary>The number of rises and falls in the last second.</summary>
    public readonly int TurnCount => BitOperations.PopCount(turns);

    public readonly bool HasJustRisen => HasJustTurned(up: true);
    public readonly bool HasJustFallen => HasJustTurned(up: false);

    // rises and falls alternate, so the last two are one of each
    readonly bool HasJustTurned(bool up) => BitOperations.PopCount(turns & LastMoment) >= (IsUp == up ? 1 : 2);

    /// <summary>Adds the next value.</summary>
    /// <param name="minChange">smaller changes are no rises or falls</param>
    /// <param name="canBePeak">whether the value may be the upper one of a rise or a fall</param>
    public void Add(float value, float minChange, bool canBePeak = true)
    {
        bool isTurning = IsUp ? extreme - value >= minChange : value - extreme >= minChange && canBePeak;
        turns = (turns << 1) & LastSecond;
        if (isTurning)
        {
            turns |= 1;
            IsUp = !IsUp;
            extreme = value;
        }
        else if (!IsUp)
            extreme = Math.Min(extreme, value);
        else if (canBePeak)
            extreme = Math.Max(extreme, value);
    }
}
