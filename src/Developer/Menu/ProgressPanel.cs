/*
 * Gives a developer shortcuts through the game: starting a mission by its number, adding
 * experience, unlocking parts, paints, units and skins, and wiping the player. AddEntries connects
 * each button to a manager or to a helper below. The mission number passes from ChooseMission to
 * StartMission through Switches.LastDebugMissionToStartId, not through a field. The full wipe runs
 * only after the server has answered, and leaves the local data alone if the server reports an
 * error.
 */
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>Changes the player's progress, and starts any battle.</summary>
sealed class ProgressPanel : DebugPanel
{
    protected override void AddEntries()
    {
        var rank = RankStorage.Instance;
        var parts = CarPartsManager.Instance;
        // Pressing "Start mission" first confirms a field that is still open, so ChooseMission has
        // stored the typed number before StartMission reads it.
        Rows.InputField(() => $"{Switches.LastDebugMissionToStartId}", ChooseMission);
        Rows.Button("Start mission", StartMission);

        Rows.Button("Open this set", () =>
        {
            MapViewer.ForceOpenCurrentSet();
            ReloadMap();
        });

        Rows.Toggle("MissionPasser", () => Switches.IsMissionPasserOn, isOn => Switches.IsMissionPasserOn = isOn);

        Rows.Text(() => $"Level: {rank.PlayerLevel}  XP: {rank.XP}");
        Rows.RepeatingButton("+ XP", rank.AddXP);
        Rows.Button("+1000 XP", () => rank.AddXP(1000));
        // Adds just what is missing: with RequiredXP 500 and XP 120, that is 380.
        Rows.Button("Next rank", () => rank.AddXP(rank.RequiredXP - rank.XP));

        Rows.Text(() => $"CarParts: {parts.OwnedPartsCount}");
        Rows.Button("Random car part", () => AddRandomPart(parts));
        Rows.Button("All car parts", () => parts.AddOwnedParts([.. parts.AllPartInfos.Select(info => info.Id)]));
        Rows.Button("Next paint", UnlockPaint);

        Rows.Button("Open all units", () => ReloadMap(UnitsManager.Instance.UnlockAllUnits));
        Rows.Button("Open unit skins", UnlockAllSkins);
        Rows.Button("Open all zombies", ZombiepediaManager.Instance.UnlockAllZombies);

        // Only the day is passed on, with the time of day cut off.
        Rows.Button("Generate seller rewards", () => SellerManager.Instance.GenerateSellSlots(ConfigAndDateLoader.BestKnownDate.Date));
        Rows.Button("Pass tutorials", () => ReloadMap(TutorialStorage.Instance.PassAll));
        Rows.Button(() => "Test battle tutorial: " + TutorialStorage.Instance.TestTutorialName, TutorialStorage.Instance.NextTestTutorial);
        Rows.NewLine();
        Rows.Button("Clear progress", () => SaveGameService.Instance.Wipe(setPrefsSyncOff: false));
        Rows.Button("Clear progress disable sync", () => SaveGameService.Instance.Wipe(setPrefsSyncOff: true));

        // The button is enabled again before the answer is examined, so an error doesn't leave it
        // disabled.
        Rows.Request("Clear progress local+server", done => SyncServerRequests.DeleteCurrentIdentity(response =>
        {
            done();
            WipeEverything(response);
        }));
    }

    static void AddRandomPart(CarPartsManager parts) =>
        parts.AddOwnedPart(parts.GetRandomDetail(except: [], availableCategories: null, DropManager.RandomSeed.Common));

    static void UnlockPaint()
    {
        var paints = PaintManager.Instance;
        // First needs at least one locked paint. Each press unlocks one, and once none is left, a
        // press does nothing.
        if (paints.LockedPaints.Any())
            Toast("Unlocked: " + paints.UnlockPaint(paints.LockedPaints.First(), raiseEvent: true));
    }

    /// <summary>Gives the player all skins of the people that he has.</summary>
    static void UnlockAllSkins()
    {
        var people = UnitsManager.Instance.AvailableHumanPeople.Select(person => person.UnitId).ToHashSet();
        // ToList fixes the result before any skin is given. A lazy query would run again for the
        // count in the message, and skins that are owned by then would drop out.
        var locked = DiscountSkinService.AvailableSkinnedCreatures
            .Where(skin => people.Contains(skin.CreatureType) && !UnitSkinsManager.Instance.IsSkinOwned(skin)).ToList();
        locked.ForEach(UnitSkinsManager.Instance.SetOwnedSkin);
        Toast($"Unlocked {locked.Count} skins");
    }

    /// <summary>Stores the typed mission for the button "Start mission"; 0 if it doesn't exist.</summary>
    internal static void ChooseMission(string text)
    {
        Log.Info($"OnStartMissionInputEdited '{text}'");
        bool isNumber = int.TryParse(text, out int id);
        // A text such as "12a" isn't looked up, because TryParse leaves id at 0 then. The two
        // failures get different messages below.
        bool exists = isNumber && MissionsStorage.Instance.Missions.ContainsKey(id);
        Switches.LastDebugMissionToStartId = exists ? id : 0;

        if (!exists)
            Toast(isNumber ? $"Mission not found: {id}" : $"Mission id must be integer: '{text}'");
    }

    static void StartMission()
    {
        int id = Switches.LastDebugMissionToStartId;
        // Checked again, because the stored number is 0 after a failed choice, and a saved one may
        // name a mission that doesn't exist.
        if (!MissionsStorage.Instance.Missions.TryGetValue(id, out var mission))
        {
            Toast($"Mission not found: {id}");
            return;
        }

        // Only a warning: the battle is loaded even if its set isn't visible.
        if (!SetManager.AllVisibleSetsIds.Contains(mission.SetId))
            Log.Warning($"Set not found: {mission.SetId}; Ignoring this (expect exception at mission exit)");

        MapController.Instance.LoadBattle(mission);
    }

    /// <summary>Deletes the player here, in the arena and in events. The cloud's file is kept to inform his other machines.</summary>
    static void WipeEverything(SyncServerRequests.DeleteIdentityResponse response)
    {
        // Nothing local has been deleted yet, so after an error the player keeps his data and can
        // try again.
        if (response.Error != null)
        {
            Toast("Error deleting identity: " + response.Error);
            return;
        }

        // the file "player" identifies this player to the services
        string[] keptFiles = [Services.Datasets.CloudService.Host, "player"];
        // Only the last extension is cut off for the comparison, so a host name with dots still
        // matches its file. Subfolders aren't searched.
        foreach (string file in Directory.GetFiles(ServicesFolder.Path, "*.json"))
        {
            if (!keptFiles.Contains(Path.GetFileNameWithoutExtension(file)))
                File.Delete(file);
        }

        SaveGameService.Instance.Wipe(setPrefsSyncOff: false);
    }
}
