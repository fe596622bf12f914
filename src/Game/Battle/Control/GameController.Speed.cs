namespace Skelmoor;

public sealed partial class GameController
{
    public const float MaxBattleSpeed = 100;

    readonly HashSet<string> pauseTags = [];
    float battleSpeed = 1;
    bool isBattlePaused;

    public event Action<float> BattleSpeedChanged = delegate { };

    /// <summary>Speed factor of the battle: 1 is normal. A pause doesn't change it.</summary>
    public float BattleSpeed
    {
        get => battleSpeed;
        set
        {
            float speed = Math.Min(MaxBattleSpeed, value);
            if (speed == battleSpeed)
                return;

            battleSpeed = speed;
            if (!isBattlePaused)
                Clock.Scale = speed;

            BattleSpeedChanged(speed);
        }
    }

    /// <summary>Call <see cref="PauseBattle"/> instead of setting this, which ignores the pauses of other callers.</summary>
    public bool IsBattlePaused
    {
        get => isBattlePaused;
        set
        {
            if (value == isBattlePaused)
                return;

            isBattlePaused = value;
            Clock.Scale = value ? 0 : battleSpeed;

            if (value)
                SoundManager.Instance?.PauseBattleSounds();
            else
                SoundManager.Instance?.ResumeBattleSounds();
        }
    }

    /// <summary>Pauses the battle until each caller has ended its own pause.</summary>
    /// <param name="tag">the name of the caller</param>
    public void PauseBattle(string tag)
    {
        if (pauseTags.Add(tag) && pauseTags.Count == 1)
            IsBattlePaused = true;
    }

    public void ResumeBattle(string tag)
    {
        if (pauseTags.Remove(tag) && pauseTags.Count == 0)
            IsBattlePaused = false;
    }

    /// <summary>Raised whenever <see cref="Blocked"/> is set, even to the same value.</summary>
    public event Action BlockedSet = delegate { };

    /// <summary>Whether people wait because the player hasn't started the fight yet. Time runs meanwhile.</summary>
    public bool Blocked
    {
        get;
        set
        {
            field = value;
            BlockedSet();
        }
    }
}
