using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>A short hash of a played game. Two runs of a seed with the same hash have played the same way.</summary>
sealed class Trail
{
    uint hash;

    /// <summary>Adds the state after a frame: scene, screen, coins, and a battle's progress.</summary>
    public void AddFrame()
    {
        Add(StableHash.Compute(Scene.Name));
        Add(StableHash.Compute(MenuManager.Instance.Exists() ? MenuManager.Instance.CurrentMenu?.MenuName ?? "" : ""));
        Add(MoneyManager.Instance.Coins);

        if (Game.Instance.SceneController is not GameController battle)
            return;

        Add(battle.Tick);
        Add(battle.UnitRegister.LeftUnits.Count);
        Add(battle.UnitRegister.RightUnits.Count);
    }

    /// <summary>Adds a number to the hash (FNV-1a).</summary>
    void Add(int value) => hash = (hash ^ (uint)value) * 16777619;

    /// <summary>Returns the hash, including the state of the random numbers. Call it only once.</summary>
    public string End()
    {
        Add(GameRandom.Shared.Next());
        return string.Create(CultureInfo.InvariantCulture, $"{hash:x8}");
    }
}
