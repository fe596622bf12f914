/*
 * Fills the Goods and Progress tabs with entries that act directly on the game's managers. The
 * captions are functions that read the amounts anew, so the tabs keep no copy of what the player
 * has. ChooseMission and StartMission work together through a saved mission id. Wiping the
 * server's data is the one entry that goes on in a callback, WipeEverything, once the answer has
 * come.
 */
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>The entries that change what the player has and how far he has come.</summary>
public sealed partial class DebugMenu
{
    static void AddGoods(DebugRows rows)
    {
        var (money, fuel, items, flasks) = (MoneyManager.Instance, StaminaManager.Instance, ItemStorage.Instance, BuffManager.Instance);
        Counter("Stamina", () => fuel.Stamina, AddFuel, fuel.Remove, many: 10);
        // Stars are taken away by adding a negative number, and a missing count is shown as 0.
        Counter("Stars", () => StarsManager.Instance.Stars ?? 0, StarsManager.Instance.AddCheatStars, n => StarsManager.Instance.AddCheatStars(-n), 100);
        // Plus gives n of every item, so the total grows by n times the number of kinds, while
        // minus takes from a single item.
        Counter("Items", () => items.AvailableItemsCount, n => items.AllItems.ToList().ForEach(item => items.AddItem(item.Id, n)), RemoveItems, 10);
        Counter("Buffs", () => flasks.TotalBuffCount, n => ChangeFlasks(n), n => ChangeFlasks(-n), 10);
        foreach (var currency in MoneyManager.AllCurrencies)
        {
            Counter($"{currency}", () => money.CurrencyAmount(currency), n => money.AddCurrency(currency, n),
                n => money.RemoveCurrencyNoLog(QuestRewardFactory.FromCurrency(currency, n)), 1000);
        }
        // Count is a value of the enum but stands for no box, so it gets no row.
        foreach (var box in Enum.GetValues<Shop.Box>().Where(static it => it != Shop.Box.Count))
        {
            Counter($"{box}", () => Shop.Instance.GetUnopenedAssistantPacksCount(box), n => Shop.Instance.AddUnopenedPack(box, n),
                n => Shop.Instance.AddUnopenedPack(box, -n), 5);
        }

        // Makes the entries for one amount: a live caption, a plus and a minus that repeat, and a
        // button for one large step.
        void Counter(string name, Func<int> amount, Action<int> add, Action<int> remove, int many)
        {
            rows.Text(() => $"{name}: {amount()}");
            rows.Repeat("+", add);
            // The step is cut to what is left: with 3 owned and a step of 10, remove gets 3, and
            // with none it isn't called. RemoveItems leans on this, as First throws on an empty
            // inventory.
            rows.Repeat("-", step =>
            {
                if (amount() > 0)
                    remove(Math.Min(step, amount()));
            });
            rows.Button($"+{many}", () => add(many));
        }

        // The stash is filled first, so that it holds the amount which is then drawn from it.
        void AddFuel(int amount)
        {
            fuel.AddToStash(amount);
            fuel.AddFromStash(amount);
        }

        void RemoveItems(int count) => items.RemoveItem(items.AvailableInventory.Shuffle().First().Item.Id, count);

        // Changes every type by the same number but takes none below zero: by -5 with 2 held gives
        // Math.Max(-5, -2) = -2. The limit in Counter can't do this, as it knows only the total of
        // all types.
        void ChangeFlasks(int by)
        {
            foreach (var type in BuffManager.All)
                flasks.AddBuffToStorage(type, Math.Max(by, -flasks.GetBuffCount(type)));
        }
    }

    static void AddProgress(DebugRows rows)
    {
        var (rank, parts) = (RankStorage.Instance, CarPartsManager.Instance);
        rows.Text(() => $"Level: {rank.PlayerLevel}  XP: {rank.XP}");
        rows.Repeat("+ XP", rank.AddXP);
        rows.Button("+1000 XP", () => rank.AddXP(1000));
        // Gives just what is missing: with 40 XP of a required 100 it adds 60.
        rows.Button("Next rank", () => rank.AddXP(rank.RequiredXP - rank.XP));
        rows.Text(() => $"CarParts: {parts.OwnedPartsCount}");
        rows.Button("Random car part", () => parts.AddOwnedPart(parts.GetRandomDetail([], null, DropManager.RandomSeed.Common)));
        rows.Button("All car parts", () => parts.AddOwnedParts([.. parts.AllPartInfos.Select(static info => info.Id)]));
        rows.Button("Next paint", UnlockPaint);
        rows.Button("Open all units", static () => ReloadMap(UnitsManager.Instance.UnlockAllUnits));
        rows.Button("Open unit skins", UnlockSkins);
        rows.Button("Open all zombies", ZombiepediaManager.Instance.UnlockAllZombies);
        rows.Button("Open this set", MapViewer.ForceOpenCurrentSet);
        rows.Button("Pass tutorials", static () => ReloadMap(TutorialStorage.Instance.PassAll));
        rows.Button(static () => "Tutorial: " + TutorialStorage.Instance.TestTutorialName, TutorialStorage.Instance.NextTestTutorial);
        rows.Input(static () => $"{Switches.LastDebugMissionToStartId}", ChooseMission);
        rows.Button("Start mission", StartMission);
        rows.Button("Generate seller rewards", static () => SellerManager.Instance.GenerateSellSlots(ConfigAndDateLoader.TrustedDate.Date));
        rows.NewLine();
        // The first two wipe the save at once and differ only in the sync flag. The third asks the
        // server first and wipes in the callback.
        rows.Button("Clear progress", static () => SaveGameService.Instance.Wipe(setPrefsSyncOff: false));
        rows.Button("Clear progress disable sync", static () => SaveGameService.Instance.Wipe(setPrefsSyncOff: true));
        rows.Button("Clear progress local+server", static () => SyncServerRequests.DeleteCurrentIdentity(WipeEverything));
    }

    static void UnlockPaint()
    {
        // Take(1) makes this do nothing when no paint is locked. ToList ends the walk through
        // LockedPaints before unlocking can change it.
        foreach (var paint in PaintManager.Instance.LockedPaints.Take(1).ToList())
            Toast("Unlocked: " + PaintManager.Instance.UnlockPaint(paint, raiseEvent: true));
    }

    /// <summary>
    /// Turns the map from unit to skins into flat pairs, so a unit with two skins gives two
    /// entries. It is worked out again at each use.
    /// </summary>
    static IEnumerable<SkinnedCreature> AllSkins =>
        WebConfigParams.Instance.AvailableUnitSkins.SelectMany(static unit => unit.Value.Select(skin => new SkinnedCreature(unit.Key, skin)));

    static void UnlockSkins()
    {
        // The list is fixed before the first skin is granted. A lazy query would check ownership
        // again when counted, and find nothing left to report.
        var locked = AllSkins.Where(static skin => !UnitSkinsManager.Instance.IsSkinOwned(skin)).ToList();
        locked.ForEach(UnitSkinsManager.Instance.SetOwnedSkin);
        Toast($"Unlocked {locked.Count} skins");
    }

    /// <summary>
    /// Saves the id only if such a mission exists, and 0 otherwise. Both "abc" and the number of an
    /// unknown mission end as 0, each with its own message.
    /// </summary>
    internal static void ChooseMission(string text)
    {
        bool isNumber = int.TryParse(text, out int id);
        bool exists = isNumber && MissionsStorage.Instance.Missions.ContainsKey(id);
        Switches.LastDebugMissionToStartId = exists ? id : 0;
        if (!exists)
            Toast(isNumber ? $"Mission not found: {id}" : $"Mission id must be integer: '{text}'");
    }

    static void StartMission()
    {
        int id = Switches.LastDebugMissionToStartId;
        // A mission of another visible set needs the map to change to that set first, so its
        // battle is loaded in the callback of ChangeSet. Missions of the active set, or of one
        // that isn't visible, load at once.
        if (!MissionsStorage.Instance.Missions.TryGetValue(id, out var mission))
            Toast($"Mission not found: {id}");
        else if (SetManager.AllVisibleSetsIds.Contains(mission.SetId) && mission.SetId != SetManager.Instance.ActiveSet)
            MapController.Instance.ChangeSet(mission.SetId, () => MapController.Instance.LoadBattle(mission));
        else
            MapController.Instance.LoadBattle(mission);
    }

    /// <summary>Arena and events forget the player too. The cloud's file stays, to tell his other machines.</summary>
    static void WipeEverything(SyncServerRequests.DeleteIdentityResponse response)
    {
        // Leaves before anything local is touched, so a failed request costs the player nothing on
        // this machine.
        if (response.Error != null)
        {
            Toast("Error deleting identity: " + response.Error);
            return;
        }
        // Names without the extension, to match the comparison below. Only json files directly in
        // the folder are looked at, not those in folders beneath it.
        string[] kept = [Services.Datasets.CloudService.Host, "player"];
        foreach (string file in Directory.GetFiles(ServicesFolder.Path, "*.json").Where(it => !kept.Contains(Path.GetFileNameWithoutExtension(it))))
            File.Delete(file);
        SaveGameService.Instance.Wipe(setPrefsSyncOff: false);
    }
}
