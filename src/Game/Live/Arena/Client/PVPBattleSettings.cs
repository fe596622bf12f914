namespace Skelmoor;

/// <summary>A rival, with the defending deck and bus.</summary>
/// <param name="AlreadyDefeated">whether the player took the rival's tag in an earlier fight</param>
public sealed record PVPEnemy(
    string UserId, string Nick, List<ServerUnit> Deck, PaintManager.Paint BusPaint, List<OwnedPart> EquippedParts, bool AlreadyDefeated);

/// <summary>A fight against one rival, or a series against the whole room. It outlives the scenes of its battles.</summary>
/// <param name="instaPromoteWins">
/// how many wins in this series promote the player at once; -1 against a single rival, and in the top league
/// </param>
public sealed class PVPBattleSettings(
    PVPBattleSettings.BattleMode currentMode, List<ServerUnit> currentPlayerDeck,
    List<PVPEnemy> enemies, int instaPromoteWins, int currentLeague)
{
    /// <summary>Against a single rival, or against the whole room in turn.</summary>
    public enum BattleMode { User, Room }

    public BattleMode CurrentMode => currentMode;
    public List<ServerUnit> CurrentPlayerDeck => currentPlayerDeck;
    public List<PVPEnemy> Enemies => enemies;
    public int InstaPromoteWins => instaPromoteWins;
    public int CurrentLeague => currentLeague;
    public int CurrentBattleNumber { get; private set; }

    /// <summary>Indices of the battles that were won.</summary>
    public List<int> WonBattles { get; } = [];

    public PVPEnemy CurrentEnemy => enemies[CurrentBattleNumber];
    public bool IsLastBattle => CurrentBattleNumber == enemies.Count - 1;
    public List<string> PrevDefeatedUserIds =>
        [.. enemies.Where(enemy => enemy.AlreadyDefeated).Select(enemy => enemy.UserId)];
    public List<string> NewDefeatedUserIds => [.. WonBattles.Select(number => enemies[number].UserId)];

    /// <summary>Records how the battle ended, and moves on to the next rival.</summary>
    public void NextBattle(bool defeatedCurrentEnemy)
    {
        if (IsLastBattle)
            throw new InvalidOperationException("There is no next rival.");

        if (defeatedCurrentEnemy)
            WonBattles.Add(CurrentBattleNumber);

        CurrentBattleNumber++;
    }

    public void FinishLastBattle(bool defeatedCurrentEnemy)
    {
        if (!IsLastBattle)
            throw new InvalidOperationException("There are rivals left.");

        if (defeatedCurrentEnemy)
            WonBattles.Add(CurrentBattleNumber);
    }
}
