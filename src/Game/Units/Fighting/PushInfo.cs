namespace Skelmoor;

/// <summary>How far a unit's hits push others back along the road, and its own resistance to pushes.</summary>
/// <param name="resist">from 0 to 1</param>
public sealed class PushInfo(int common, int critical, float resist)
{
    const float MinResist = 0.0001f;

    /// <summary>This unit's own resistance, decided at its first push. It varies a little within a kind.</summary>
    float? randomResist;

    /// <summary>How far an ordinary hit pushes.</summary>
    public int Push { get; set; } = common;

    /// <summary>How far a critical hit pushes.</summary>
    public int Critical { get; } = critical;

    public float ConfigResist { get; } = resist;

    public bool HavePush => Push != 0 || Critical != 0;

    public int GetPush(PushManager.PushType type) => type switch
    {
        PushManager.PushType.Common => Push,
        PushManager.PushType.Critical => Critical,
        _ => throw new ArgumentException("Unexpected push type for PushInfo.GetPush: " + type),
    };

    /// <param name="text">"critical" or "common critical"</param>
    public static PushInfo Parse(string text, float resist)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length is not (1 or 2))
            throw new FormatException("Invalid push format at: " + text);

        int common = parts.Length == 2 ? ContentNumber.ParseInt(parts[0]) : 0;
        return new PushInfo(common, ContentNumber.ParseInt(parts[^1]), resist);
    }

    /// <summary>Reduces a push, a pull or their duration by the unit's resistance.</summary>
    public float ApplyResistTo(float value, Dice dice)
    {
        randomResist ??= GetRandomResist(dice);
        return randomResist < MinResist ? value : value * (1 - randomResist.Value);
    }

    float GetRandomResist(Dice dice)
    {
        if (ConfigResist >= 1)
            return 1;

        float spread = BattleParams.Instance.RandomPushResist;
        return Math.Clamp(ConfigResist + dice.Range(-spread, spread), 0, 1);
    }

    public PushInfo Clone() => new(Push, Critical, ConfigResist);
}
