namespace Skelmoor.Workbench;

/// <summary>Finds missions that begin on an empty road, have no pause or the wrong side in the last wave, or give no loot.</summary>
static class MissionCheck
{
    /// <param name="table">already read by all readers</param>
    public static void Run(ConfigValues table)
    {
        foreach (var mission in GameContent.Missions)
        {
            if (Spawner.ParseDeckFromString(mission.ZombieStartWave).Count == 0)
                Report(mission, "mainWave", "the road is empty before this wave: startWave is missing");

            bool beginsWithUnit = Spawner.ParseDeckFromString(mission.ZombieFinalWave) is [{ Type: DeckItem.ItemType.Creature }, ..];
            if (beginsWithUnit)
                Report(mission, "finalWave", "it should begin with a pause, such as 4, so that the player sees it coming");
            if (mission.MainWaveHasBandits && MissionInfo.IsHaveBanditsInDeck(Spawner.ParseDeckFromString(mission.ZombieFinalWave)))
                Report(mission, "finalWave", "after bandits, the last wave is on nobody's side: bandits in it would destroy their own barricade");
            if (mission.InBattleReward == "")
                Report(mission, "inBattleReward", "enemies drop nothing in this mission");
            if (mission.RewardItems == "")
                Report(mission, "rewardItems", "a win gives no items in this mission");
        }

        void Report(MissionInfo mission, string field, string reason) =>
            CommonReader.GetValues(table, $"mission_{mission.Id}", warn: false)?.ReportFault(field, reason, isFatal: false);
    }
}
