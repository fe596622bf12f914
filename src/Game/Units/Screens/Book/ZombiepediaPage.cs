using Content = Skelmoor.ZombiepediaInitInfo.Content;
using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>Builds one page of the encyclopedia.</summary>
static class ZombiepediaPage
{
    public static readonly Vector2 Size = new(194, 256);

    const float TextWidth = 164;
    const int TextPaletteIndex = TextColorPalette.OnPaper;

    static ZombiepediaManager Book => ZombiepediaManager.Instance;

    /// <summary>Adds a page in the centre of its parent. Even indices are left pages.</summary>
    public static SceneObject Add(SceneObject parent, int index)
    {
        var info = Book.GetAllPages().ElementAtOrDefault(index) ?? new ZombiepediaInitInfo(Content.Common);
        int side = index % 2 == 0 ? -1 : 1;
        var page = parent.AddRect("page", TextAnchor.MiddleCenter, 0, 0, Size.X, Size.Y).Object;
        page.AddIcon("book/page", TextAnchor.MiddleCenter, 0, 0).Object.Scale = new Vector2(-side, 1);

        // Every seventh page has a stain from a cup.
        if (index % 7 == 0)
            page.AddIcon("book/ring", TextAnchor.LowerCenter, side * 52, 44);

        Write(page, info, side);
        if (info.PageNumber > 0)
            page.AddSentence($"{info.PageNumber}", TextAnchor.LowerCenter, side * 80, 12, paletteIndex: TextPaletteIndex);

        return page;
    }

    static void Write(SceneObject page, ZombiepediaInitInfo info, int side)
    {
        switch (info.ContentType)
        {
            case Content.FirstPage:
                WriteFirstPage(page);
                break;
            case Content.Unit:
                WriteEnemy(page, info.UnitType, new Vector2(140, 108), angle: 2.5f * side);
                break;
            case Content.BossPage:
                WriteEnemy(page, info.UnitType, new Vector2(178, 116), angle: 1.2f * side);
                page.AddIcon("icons/menu_skull", TextAnchor.UpperLeft, 20, -42, scale: 1.1f).Object.Angle = 14;
                break;
            case Content.Unknown:
                page.AddPhoto(info.UnitType, TextAnchor.UpperCenter, 0, -94, new Vector2(140, 108), -2 * side, isKnown: false);
                page.AddSentence(Texts.Get("zombiepedia.gui.unknown"), TextAnchor.UpperCenter, 0, -166, TextWidth, TextPaletteIndex);
                break;
            case Content.LastPage:
                page.AddIcon("icons/menu_garage", TextAnchor.MiddleCenter, 0, 44, scale: 2.4f);
                string key = Book.UnitsUnlockedCount < ZombiepediaManager.UnitsTotalCount ? "lastPageTxt" : "lastPageAllUnlockedTxt";
                page.AddSentence(Texts.Get("zombiepedia.gui." + key), TextAnchor.UpperCenter, 0, -128, TextWidth - 20, TextPaletteIndex);
                break;
        }
    }

    static void WriteFirstPage(SceneObject page)
    {
        page.AddIcon("icons/menu_skull", TextAnchor.UpperCenter, 0, -46, scale: 2.3f).Object.Angle = 6;
        page.AddCaption(Texts.GetUpper("zombiepedia.gui.title"), TextAnchor.UpperCenter, 0, -94, TextWidth, size: 20, TextPaletteIndex);
        page.AddSentence(Texts.Get("zombiepedia.gui.subtitle"), TextAnchor.UpperCenter, 0, -108, TextWidth, TextPaletteIndex);
        AddLine(page, "zombiepedia.gui.unlockedTxt", $"{Book.UnitsUnlockedCount}/{ZombiepediaManager.UnitsTotalCount}", 96);
        AddLine(page, "zombiepedia.gui.unitsKilledTxt", FxMoneyFormatter.FormatMoney(Book.UnitsKilled, showPlusSign: false), 70);
        AddLine(page, "zombiepedia.gui.timeSurvivedTxt", TimeUtils.GetDurationText(Book.TimeSurvived), 44);
    }

    static void WriteEnemy(SceneObject page, CreatureType type, Vector2 photoSize, float angle)
    {
        string name = Texts.GetUpper("zombiepedia.unit.name." + type);
        page.AddCaption(name, TextAnchor.UpperCenter, 0, -19, TextWidth, size: 17, TextPaletteIndex);
        page.AddPhoto(type, TextAnchor.UpperCenter, 0, -92, photoSize, angle);
        page.AddSentence(Texts.Get("zombiepedia.unit.descr." + type), TextAnchor.MiddleCenter, 0, -46, TextWidth, TextPaletteIndex);

        var creature = UnitsManager.GetTemplate(type);
        // Some zombies also throw things, but mainly fight in melee.
        var attack = creature.IsRanged && UnitsManager.IsBandit(type) ? Stat.Ranged : Stat.Melee;
        foreach (var (i, stat) in new[] { attack, Stat.Health, Stat.Speed }.Index())
        {
            page.AddIcon("icons/icon_" + stat.ToString().ToLowerInvariant(), TextAnchor.LowerLeft, 26 + 58 * i, 48);

            // Enemies get stronger in later missions, but not faster.
            string suffix = stat == Stat.Speed ? "" : "+";
            string value = $"{GetValue(creature, stat)}{suffix}";
            page.AddCaption(value, TextAnchor.LowerLeft, 37 + 58 * i, 48, maxWidth: 34, size: 15, TextPaletteIndex);
        }

        AddLine(page, "zombipedia.gui.kills", FxMoneyFormatter.FormatMoney(Book.GetKills(type), showPlusSign: false), 28);
    }

    /// <summary>Returns a stat as printed. The damage is doubled if all blows are critical.</summary>
    static int GetValue(CreatureTemplate creature, Stat stat)
    {
        if (stat == Stat.Speed)
            return creature.AverageSpeed;

        bool isDoubled = stat == Stat.Melee && creature.MeleeDamage.CritChance >= 1;
        return creature.GetUpgradeableValue(stat) * (isDoubled ? 2 : 1);
    }

    static void AddLine(SceneObject page, string key, string value, float y)
    {
        page.AddCaption(Texts.Get(key), TextAnchor.LowerLeft, 18, y, maxWidth: 100, size: 11, TextPaletteIndex);
        page.AddCaption(value, TextAnchor.LowerRight, -18, y, maxWidth: 56, size: 13, TextPaletteIndex);
    }
}
