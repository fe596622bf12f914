using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>All that the arena remembers of its one player.</summary>
public sealed class ArenaState
{
    /// <summary>A fight that has begun; only it may end.</summary>
    /// <param name="Rivals">their seats</param>
    public sealed record OpenFight(bool IsSeries, int[] Rivals);

    /// <param name="Beaten">the rivals that the player reported as beaten</param>
    public sealed record EndedFight(bool IsSeries, string[] Beaten, int Status);

    /// <param name="Number">never the same twice, not even if this file is lost</param>
    /// <param name="Details">as the game reads them</param>
    public sealed record PeriodResult(int Number, int Status, JsonObject Details);

    /// <summary>Digests of the passwords in use, the newest last. Each of the player's devices has its own.</summary>
    public List<string> PasswordHashes { get; set; } = [];

    public int Rank { get; set; }
    public int SeasonEnds { get; set; }

    /// <summary>The team that defends the player's bus; null until he has sent one.</summary>
    public GridDeck? Defence { get; set; }

    /// <summary>The player's room; null before his first visit.</summary>
    public RoomState? Room { get; set; }
    public OpenFight? Fight { get; set; }

    /// <summary>The last fight that ended, until another begins: the game may not have heard the answer, and asks again.</summary>
    public EndedFight? LastFight { get; set; }

    /// <summary>How the player's last period ended, until the game says that it has paid for it.</summary>
    public PeriodResult? Result { get; set; }
}

/// <summary>What has happened in a room. The rivals, and when each attacks, follow from its seed.</summary>
public sealed class RoomState
{
    /// <summary>Says that one seat has taken another's dog tag. Each tag can be had only once.</summary>
    public sealed record Win(int Winner, int Loser);

    public int Seed { get; set; }
    public int League { get; set; }
    public int Starts { get; set; }
    public int Ends { get; set; }

    /// <summary>The seat of a rival who will beat the whole table in one go, and be promoted; 0 if none will.</summary>
    public int Riser { get; set; }
    public int RisesAt { get; set; }

    /// <summary>The rivals' attacks up to this time have been played.</summary>
    public int PlayedUntil { get; set; }

    /// <summary>The player's wins, in the order in which they happened.</summary>
    public List<Win> Wins { get; set; } = [];
}
