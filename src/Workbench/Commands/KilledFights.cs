using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Kills the game between the end of a fight and the map. After a restart the player must own as much as without the kill: the loot on the
/// road, and the reward for a win.
/// </summary>
static class KilledFights
{
    const int CoinsOnRoad = 7;

    /// <summary>
    /// Frames between the end of a fight and the kill: immediately, while the barricade falls, and while the result is shown.
    /// </summary>
    static readonly int[] killFrames = [0, 60, 900];

    static readonly (string Name, Action End)[] ends =
    [
        ("won", () => Battle.End(GameController.BattleStateEnum.LeftTeamWon)),
        ("lost", () => Battle.End(GameController.BattleStateEnum.RightTeamWon)),
        ("left", () =>
        {
            MenuManager.Instance.Present<PauseMenu>();
            WholeGame.RunUntil(() => MenuManager.Instance.CurrentMenu is PauseMenu { Locked: false });
            var buttons = MenuManager.Instance.CurrentMenu!.Object.GetInChildren<GreenButton>();
            buttons.Single(it => it.TextOrNull?.Text == Texts.GetUpper("gui.btn.menu")).Clicked!();
        }),
    ];

    static GameController Battle => GameController.Instance;

    static string Possessions => $"{MoneyManager.Instance.Coins} coins, {ItemStorage.Instance.AvailableItemsCount} items";

    /// <returns>false if something was lost or paid twice</returns>
    public static bool RunAll()
    {
        int losses = 0;
        foreach (var (name, end) in ends)
        {
            string expected = PlayFight(end, framesUntilKill: null);
            foreach (int frames in killFrames)
            {
                string owned = PlayFight(end, frames);
                if (owned == expected)
                    continue;

                losses++;
                Console.WriteLine($"a fight that was {name}, killed after {frames} frames: {owned} instead of {expected}");
            }
        }

        Console.WriteLine($"fights killed before the map: {ends.Length * killFrames.Length}, losses {losses}");
        return losses == 0;
    }

    /// <summary>Plays a new player's first fight, and returns what he owns after the map has paid the reward.</summary>
    /// <param name="framesUntilKill">frames between the fight's end and a kill; null for none</param>
    static string PlayFight(Action end, int? framesUntilKill)
    {
        return TempDataFolder.Use(() =>
        {
            WholeGame.Start();
            WholeGame.RunUntil(() => Battle.Exists() && Battle.Tick > 0);
            FxLoot.Create(default, BattleLoot.InBattleItemType.Coins, CoinsOnRoad);
            // longer than until the last kill, so that the item is still on the road
            FxLootItem.Create(default).Init(ItemStorage.Instance.AllItems[0], 1, timeToAutoPick: 60, giveItemOnOpen: true);

            end();
            if (framesUntilKill is { } frames)
            {
                for (int frame = 0; frame < frames; frame++)
                    Frame.Run(Clock.StepLength);

                WholeGame.Start();
            }
            else
            {
                Battle.ExitFromBattle();
            }

            // 0 once the map has paid the reward
            WholeGame.RunUntil(() => MapController.Instance.Exists() && MissionsStorage.Instance.MissionIdToGiveReward == 0);
            return Possessions;
        });
    }
}
