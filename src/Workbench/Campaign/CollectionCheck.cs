using Skelmoor.Bake;
using ItemCategory = Skelmoor.QuestReward.RandomElement.Category;

namespace Skelmoor.Workbench;

/// <summary>
/// Counts the people, skins, paints and bus parts that the campaign's player has, and finds those that nothing in the configuration gives
/// or sells.
/// </summary>
sealed class CollectionCheck
{
    /// <summary>Products of this category keep paints out of random rewards. No screen sells them.</summary>
    const string HiddenCategory = nameof(ProductId.ProductCategory.CoinBundle);

    /// <summary>Everything that is given or sold anywhere.</summary>
    readonly QuestReward offeredRewards;

    /// <summary>Reads the configuration again, so it must be created before anybody plays.</summary>
    public CollectionCheck()
    {
        var config = new ConfigFolder(new Sources(Check.ContentFolder, new Faults()));
        offeredRewards = new QuestReward();
        foreach (var text in ConfigCheck.LoadIntoGame(config).Report.Texts.ToList())
        {
            if (text.Kind == TextKinds.Reward && !IsHidden(text.Row))
                offeredRewards += QuestReward.Parse(text.Text);
        }
    }

    static bool IsHidden(ConfigValues row) => row.Has("category") && row.GetString("category") == HiddenCategory;

    /// <summary>Prints how many of each kind the player has, and which ones nobody can get.</summary>
    /// <returns>whether everything is available</returns>
    public bool Report(TextWriter report)
    {
        var paints = Enum.GetValues<PaintManager.Paint>().Except([PaintManager.Paint.none]);
        var parts = CarPartsManager.PartsExpectingInConfig;
        // "&" and not "&&", to print every line
        return Report(report, "people", People, UnitsManager.Instance.IsUnitOwned, IsOffered)
            & Report(report, "skins", DiscountSkinService.AvailableSkinnedCreatures, UnitSkinsManager.Instance.IsSkinOwned, IsOffered)
            & Report(report, "paints", paints, PaintManager.Instance.IsPaintUnlocked, IsOffered)
            & Report(report, "parts of the bus", parts, it => CarPartsManager.Instance.GetOwnedPart(it) != null, IsOffered);
    }

    static bool Report<T>(TextWriter report, string kind, IEnumerable<T> all, Func<T, bool> isOwned, Func<T, bool> isOffered)
    {
        var items = all.ToList();
        var missing = items.FindAll(it => !isOwned(it) && !isOffered(it));
        string fault = missing.Count == 0 ? "" : $" Unobtainable: {string.Join(", ", missing)}: off";
        report.WriteLine($"The player has {items.Count(isOwned)} of {items.Count} {kind}.{fault}");
        return missing.Count == 0;
    }

    static IEnumerable<CreatureType> People => Weigh.AvailablePeople.Select(it => it.UnitId);

    /// <summary>Whether a unit is available. One with a price also needs a rank that the campaign's player reaches.</summary>
    bool IsOffered(CreatureType person)
    {
        if (offeredRewards.Units.Contains(person))
            return true;

        var card = UnitsManager.Instance.GetCreature(person);
        return card?.BuyCondition != null && card.PlayerRank <= RankStorage.Instance.PlayerLevel;
    }

    bool IsOffered(SkinnedCreature skin) => offeredRewards.UnitSkins.GetValueOrDefault(skin.CreatureType, []).Contains(skin.Skin);

    bool IsOffered(PaintManager.Paint paint)
    {
        bool canDropRandomly = offeredRewards.RandomPaints > 0 && PaintManager.IsUsualPaint(paint);
        return canDropRandomly || offeredRewards.Paints.Contains(paint);
    }

    bool IsOffered(CarPartId part)
    {
        var info = CarPartsManager.Instance.GetCarPartInfo(part, error: true)!;
        if (offeredRewards.CarParts.ContainsKey(part))
            return true;

        bool canDropRandomly = info.ChanceDropExplore > 0;
        return canDropRandomly
            && offeredRewards.RandomItems.Exists(it => it.ItemCategory == ItemCategory.CarPart && it.AvailableTypes.Contains(info.Type));
    }
}
