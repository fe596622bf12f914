namespace Skelmoor;

/// <summary>A card with the player, the rank and the contents of one profile.</summary>
public sealed class SaveView : Component
{
    public enum Type { Local, Remote, Facebook, Gamecenter }

    public const float Width = 196, Height = 142;

    SceneObject face = null!, warning = null!;
    MaterialGroupReplacer grayMaterial = null!;

    public static SaveView Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var container = parent.AddRect("progress", anchor, x, y, Width, Height).Object;
        var face = container.AddRaisedPanel(TextAnchor.MiddleCenter, 0, 0, Width, Height);
        var warning = container.AddImage("ui/button-red", TextAnchor.LowerCenter, 0, -5, Width - 40, 20).Object;
        warning.AddCaption(Texts.GetUpper("gui.conflictmenu.warning"), TextAnchor.MiddleCenter, 0, 1, Width - 56, size: 11);
        warning.Active = false;

        var grayMaterial = face.Add(
            new MaterialGroupReplacer { Material = Materials.UILocked, MaterialTextV2 = Materials.UITextV2Locked, Enabled = false });
        return container.Add(new SaveView { face = face, warning = warning, grayMaterial = grayMaterial });
    }

    public void LoadData(Type type, SaveData data)
    {
        face.DestroyChildren();
        face.AddIcon("icons/save_" + type, TextAnchor.UpperLeft, 24, -21, scale: 1.15f);
        face.AddCaption(Texts.GetUpper("gui.conflictmenu.place." + type), TextAnchor.UpperLeft,
            46, -21, Width - 56, size: 15, TextColorPalette.Title);

        var rank = face.AddBar("xp", "", TextAnchor.UpperLeft, 38, -42, Width - 50, 15);
        rank.Value = data.RankPercent;
        rank.Object.AddIcon("ui/badge-rank", TextAnchor.MiddleLeft, -14, 0, scale: 0.85f).Object
            .AddCaption($"{data.PlayerLevel}", TextAnchor.MiddleCenter, 0, 0.5f, maxWidth: 16, size: 12);

        AddStat(row: 0, column: 0, columns: 2, "menu_skull", Texts.Format("gui.conflictmenu.missions", data.Missions));
        AddStat(row: 0, column: 1, columns: 2, "menu_team", Texts.Format("gui.conflictmenu.units", data.Units));
        AddStat(row: 1, column: 0, columns: 3, "award_star", $"{data.Stars}");
        AddStat(row: 1, column: 1, columns: 3, "award_coins", FxMoneyFormatter.FormatMoney(data.Coins, showPlusSign: false));
        AddStat(row: 1, column: 2, columns: 3, "award_prem", FxMoneyFormatter.FormatMoney(data.Prem, showPlusSign: false));

        if (data.LastPlayed is { } date)
            face.AddCaption(Texts.Format("gui.conflictmenu.played", FormatDate(date)),
                TextAnchor.LowerCenter, 0, 23, Width - 16, size: 11, TextColorPalette.Note);
    }

    /// <summary>Shows the card normally, or greyed out with a note that the profile is kept as a file.</summary>
    /// <param name="isNormal">false for the card that isn't chosen</param>
    public void SetDisableStyle(bool isNormal)
    {
        grayMaterial.Enabled = !isNormal;
        warning.Active = !isNormal;
    }

    void AddStat(int row, int column, int columns, string icon, string text)
    {
        float width = (Width - 16) / columns;
        var cell = face.AddRect(icon, TextAnchor.UpperLeft, 8 + column * width, -63 - row * 24, width, 22).Object;
        cell.AddFittedImage(Assets.GetSprite("icons/" + icon), TextAnchor.MiddleLeft, 9, 0, size: 17);
        cell.AddCaption(text, TextAnchor.MiddleLeft, 20, 0, width - 23, size: 11);
    }

    /// <summary>Returns the day and time, or the day with its year if that isn't the current one.</summary>
    /// <param name="date">in the player's time zone</param>
    internal static string FormatDate(DateTime date)
    {
        var culture = LocalizationManager.Instance.Culture;
        if (date.Year == Clock.UtcNow.ToLocalTime().Year)
            return $"{date.ToString(culture.DateTimeFormat.MonthDayPattern, culture)}, {date.ToString("t", culture)}";

        // Without the day of the week, the long date looks like the one above.
        string pattern = culture.DateTimeFormat.LongDatePattern.Replace("dddd", "").Trim(' ', ',');
        // The font has no narrow space, which the Russian pattern contains.
        return date.ToString(pattern, culture).Replace('\u202f', '\u00a0');
    }
}
