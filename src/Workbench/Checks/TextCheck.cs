using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Uses each text of the configuration as the game would sooner or later. What that throws or logs is a fault of the text.</summary>
static class TextCheck
{
    static readonly Dictionary<string, Action<ConfigText>> uses = new()
    {
        [TextKinds.Reward] = static it => UseReward(it.Text),
        [TextKinds.Wave] = static it => UseWave(it.Text),
        [TextKinds.GroundPicture] = static it => NeedPicture(it, it.Row.Whole("set")),
        [TextKinds.Skyline] = static it => NeedPicture(it, MissionsStorage.Instance.Missions[Number(it.Name.Split('_')[1])].SetId),
        [TextKinds.MissionLoot] = static it => UseMissionLoot(it.Text),
        [TextKinds.UnitLoot] = static it => new BattleLoot.LootByUnit().Init(CreatureType.None, it.Text),
    };

    /// <summary>Adds to the report. All readers must have had the table.</summary>
    public static void Run(ConfigReport report)
    {
        foreach (var text in report.Texts.Where(static it => uses.ContainsKey(it.Kind)).ToList())
        {
            foreach (string complaint in ComplaintsOf(() => uses[text.Kind](text)))
                text.Row.Note(text.Name, complaint, isFatal: false);
        }
    }

    static List<string> ComplaintsOf(Action use)
    {
        var complaints = new List<string>();
        Log.Received += Note;
        try
        {
            use();
        }
        catch (Exception error)
        {
            complaints.Add(error.Message);
        }
        Log.Received -= Note;
        return complaints;

        void Note(LogType type, string text, Exception? error)
        {
            if (type != LogType.Log)
                complaints.Add(text);
        }
    }

    static void UseReward(string text)
    {
        var reward = QuestReward.Parse(text);
        foreach (string feature in reward.Features.Except(FeaturesLocker.Instance.Features.Keys))
            Log.Warning(feature + " has no row");
        foreach (var unit in reward.Units.Concat(reward.UnitSkins.Keys))
            NeedRow(unit);
        RefuseNegatives(text);
    }

    static void UseWave(string text)
    {
        foreach (var card in Spawner.ParseDeckFromString(text).Distinct().Where(static it => it.Type == DeckItem.ItemType.Creature))
            NeedRow(card.CreatureType);
        RefuseNegatives(text);
    }

    static void NeedRow(CreatureType unit)
    {
        if (UnitsManager.Instance.GetCreature(unit) == null)
            Log.Warning($"{unit} has no row, or nobody can meet him");
    }

    static void NeedPicture(ConfigText it, int set)
    {
        // without pictures the baker has failed, and has said why
        if (it.Text != "" && Assets.Sprites.Count > 0 && new SetBattleResourcesAsset(set).Find(it.Text) == null)
            Log.Warning($"there is no {it.Kind} \"{it.Text}\"");
    }

    static void UseMissionLoot(string text)
    {
        new BattleLoot.InBattleItemsPool().Init(text);
        RefuseNegatives(text);
    }

    static void RefuseNegatives(string text)
    {
        foreach (string token in text.Split(' ').Where(static token => token.StartsWith('-') || token.Contains("^-")))
            Log.Warning(token + " has a number below zero");
    }

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
