using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>Everything that the arena stores about its only player.</summary>
public sealed class ArenaState
{
    /// <summary>The current fight. No other can be ended.</summary>
    /// <param name="Rivals">their seats</param>
    public sealed record OpenFight(bool IsSeries, int[] Rivals);

    /// <param name="Beaten">the rivals that the player reported as beaten</param>
    public sealed record EndedFight(bool IsSeries, string[] Beaten, int Status);

    /// <param name="Number">unique, even if this file is lost</param>
    /// <param name="Details">in the format that the game reads</param>
    public sealed record PeriodResult(int Number, int Status, JsonObject Details);

    /// <summary>Hashes of the valid passwords, newest last. Each of the player's devices has its own.</summary>
    public List<string> PasswordHashes { get; set; } = [];

    public int Rank { get; set; }
    public int SeasonEnds { get; set; }

    /// <summary>The team that defends the player's bus; null until he has sent one.</summary>
    public GridDeck? Defence { get; set; }

    /// <summary>The player's room; null before his first visit.</summary>
    public RoomState? Room { get; set; }
    public OpenFight? Fight { get; set; }

    /// <summary>The last fight, until the next one begins. If the game didn't receive the answer, it asks again.</summary>
    public EndedFight? LastFight { get; set; }

    /// <summary>The result of the player's last period, until the game has paid the reward.</summary>
    public PeriodResult? Result { get; set; }
}

/// <summary>What has happened in a room. The rivals and their attack times are derived from its seed.</summary>
public sealed class RoomState
{
    /// <summary>One seat has taken another's dog tag. Each tag can only be won once.</summary>
    public sealed record Win(int Winner, int Loser);

    public int Seed { get; set; }
    public int League { get; set; }
    public int Starts { get; set; }
    public int Ends { get; set; }

    /// <summary>The seat of a rival who will beat everybody at once and be promoted; 0 if there is none.</summary>
    public int Riser { get; set; }
    public int RisesAt { get; set; }

    /// <summary>The time up to which the rivals' attacks have been simulated.</summary>
    public int PlayedUntil { get; set; }

    /// <summary>All wins in chronological order.</summary>
    public List<Win> Wins { get; set; } = [];
}
