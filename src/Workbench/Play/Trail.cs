using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Sums up a played game in a few letters: two runs of a seed that end with the same ones have played the same way.</summary>
sealed class Trail
{
    uint sum;

    /// <summary>Adds the state after a frame: scene, screen, coins, and how far a battle is.</summary>
    public void Follow()
    {
        Add(StableHash.Of(Scene.Name));
        Add(StableHash.Of(MenuManager.Instance.Exists() ? MenuManager.Instance.CurrentMenu?.MenuName ?? "" : ""));
        Add(MoneyManager.Instance.Coins);
        if (Game.Instance.SceneController is not GameController battle)
            return;
        Add(battle.Tick);
        Add(battle.UnitRegister.LeftUnits.Count);
        Add(battle.UnitRegister.RightUnits.Count);
    }

    /// <summary>Mixes a number into the sum, as the FNV-1a hash does.</summary>
    void Add(int value) => sum = (sum ^ (uint)value) * 16777619;

    /// <summary>Returns the sum, with the state of the random numbers. Call it once, at the end.</summary>
    public string End()
    {
        Add(Luck.Shared.Next());
        return string.Create(CultureInfo.InvariantCulture, $"{sum:x8}");
    }
}
