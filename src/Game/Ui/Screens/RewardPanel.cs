namespace Skelmoor;

/// <summary>A row of trays with all that a reward brings. The amounts can count up, one tray after the other.</summary>
public sealed class RewardPanel : Component, IQuestRewardHandler
{
    /// <summary>Size of a tray, and the way from one to the next, at full scale.</summary>
    const float Scale = 1.62f, Step = 64;

    /// <summary>The row shrinks where there is more to show.</summary>
    const int MostAtFullScale = 5;

    const float DelayBetweenNumbers = 0.35f;

    sealed record Entry(string Picture, float Fit, int Amount, bool IsGain, int Palette);

    readonly List<Entry> entries = [];
    readonly List<(CountingText Text, SceneObject Tray)> trays = [];

    public int Count => entries.Count;

    /// <summary>One bundle after the other; the old one goes.</summary>
    public void Set(QuestReward reward)
    {
        Object.DestroyChildren();
        entries.Clear();
        trays.Clear();
        reward.Handle(this);
        // What everybody looks for comes first.
        int coins = entries.FindIndex(static entry => entry.Palette == Colors.CoinsPaletteIndex);
        if (coins > 0)
            entries.Insert(0, RemoveAt(coins));
        float scale = Math.Min(1, (float)MostAtFullScale / entries.Count);
        for (int i = 0; i < entries.Count; i++)
            trays.Add(AddTray(entries[i], (i - (entries.Count - 1) / 2f) * Step * scale, scale));
    }

    Entry RemoveAt(int place)
    {
        var entry = entries[place];
        entries.RemoveAt(place);
        return entry;
    }

    (CountingText Text, SceneObject Tray) AddTray(Entry entry, float x, float scale)
    {
        var slot = Object.AddSlot(Slot.Look.Filled, TextAnchor.MiddleCenter, x, 0, Scale * scale);
        slot.Fill(entry.Picture, entry.Fit * scale);
        var text = slot.Object.AddBold("", 15 * scale, TextAnchor.LowerCenter, 0, 2, entry.Palette);
        var amount = text.Object.Add(new CountingText { Format = value => Write(entry, value) });
        amount.Set(entry.Amount);
        return (amount, slot.Object);
    }

    /// <summary>What is there never reads 0 on its way.</summary>
    static string Write(Entry entry, int value) => FxMoneyFormatter.FormatMoney(Math.Max(value, Math.Min(entry.Amount, 1)), entry.IsGain);

    /// <summary>Empties the trays, and fills them one by one.</summary>
    /// <param name="onShown">called with the last one</param>
    public void AnimateNumbers(Action onShown)
    {
        var sequence = new Sequence().TiedTo(Object);
        for (int i = 0; i < trays.Count; i++)
        {
            var (text, tray) = trays[i];
            int amount = entries[i].Amount;
            text.Set(0);
            tray.Scale = Vector2.Zero;
            sequence.InsertCallback(i * DelayBetweenNumbers, () =>
            {
                SoundManager.TryPlayOn<SoundsCommon>(static it => it.PlayRewardMenuCounting());
                text.Amount = amount;
            });
            sequence.Insert(i * DelayBetweenNumbers, tray.TweenScale(1, 0.25f).Eased(Ease.OutBack));
        }
        sequence.OnComplete(onShown);
    }

    void Add(string picture, int amount, bool isGain = false, int palette = Colors.SolidWhitePaletteIndex)
    {
        // Resources are drawn smaller than things.
        float fit = picture.StartsWith("icons/", StringComparison.Ordinal) ? 2 : 1.35f;
        entries.Add(new Entry(picture, fit, amount, isGain, palette));
    }

    public void HandleRewardXP(int xp) => Add("icons/award_exp", xp, isGain: true);

    public void HandleRewardStamina(int stamina) => Add("icons/award_fuel", stamina, isGain: true);

    public void HandleRewardCurrency(InGameCurrencies currency, int min, int max) =>
        Add("icons/award_" + currency.ToString().ToLowerInvariant(), min, isGain: true, Colors.GetPaletteIndexForCurrency(currency));

    public void HandleRewardItem(CollectableItem item, int count) => Add("items/" + item.Id, count);

    public void HandleRewardCarPart(CarPartId part, int count) => Add("bus/" + part, count);

    public void HandlePacks(Shop.Box pack, int count) => Add("icons/menu_gift", count);

    public void HandleBuff(BuffManager.Type buff, int count) => Add("icons/menu_buff", count);

    public void HandleRandomBuffs(int count) => Add("icons/menu_buff", count);

    public void HandlePaint(PaintManager.Paint paint) => Add("icons/paint", 1);

    public void HandleRandomPaints(int count) => Add("icons/paint", count);

    public void HandleRandomItem(QuestReward.RandomElement element) => Add("icons/menu_gift", element.Count);

    public void HandleUnits(CreatureType unit) => Add("icons/menu_team", 1);

    public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types) => Add("icons/menu_team", 1);

    public void HandleFeature(string feature) => Add("icons/menu_quests", 1);

    public void HandleUnitSkins(SkinnedCreature skinnedCreature) => Add("icons/menu_team", 1);
}
