namespace Skelmoor;

/// <summary>Draws the bar: rounded rows in a dark frame, with the level on the left and a synergy's badge on the right.</summary>
public sealed partial class FxHealthBar
{
    const float Border = 1, Gap = 1;
    const float HealthHeight = 5, BigHealthHeight = 6, ShieldHeight = 4;

    /// <summary>Minimum filled width, so that the last point of health is visible.</summary>
    const float MinWidth = 1.5f;
    const float ComboIconScale = 0.55f, LoneBadgeScale = 0.8f, BadgeOffset = 3.5f;

    internal static readonly Color EnemyHealthColor = Color.FromHex("e2482f"), ArenaLeftColor = Color.FromHex("0088bd");

    static readonly Color humanHealthColor = Color.FromHex("7db82c"), shieldColor = Color.FromHex("6cc4ec");
    static readonly Color gloss = Color.FromHex("fff6b073");

    readonly Sprite frame = Assets.RequireSprite("ui/health-frame"), fill = Assets.RequireSprite("ui/health-fill");
    FxPVPBadge? badge;
    Sprite? synergyAgilityAggressionComboIcon;

    /// <summary>The health as a number, for developers.</summary>
    WorldText? label;

    /// <summary>
    /// Whether only the level or the synergy's icon is shown, as for unhurt units outside the arena: twenty full bars would hide the
    /// important ones.
    /// </summary>
    public bool ShowsOnlyBadge => ShowsOnlyBadgeWhenFull && HasBadge && !IsBig && IsUnhurt;

    public bool ShowsOnlyBadgeWhenFull { get; set; }

    bool HasBadge => badge != null || synergyAgilityAggressionComboIcon != null;

    bool IsUnhurt => !isShieldVisible && health[0].IsMax;

    bool HasVisibleRow => isHealthVisible || isShieldVisible;

    /// <summary>The area that the bar covers on the screen, including its level; null while it is invisible.</summary>
    public Bounds? ScreenArea
    {
        get
        {
            if (!Visible || Tint.A <= 0 || !HasVisibleRow)
                return null;

            var center = Object.World.Translation;
            if (ShowsOnlyBadge)
                return Bounds.FromCenter(center + new Vector2(0, 1), new Vector2(FxPVPBadge.Size * LoneBadgeScale));

            float height = IsBig ? BigHealthHeight : HealthHeight;
            float shieldHeight = isShieldVisible ? ShieldHeight - Border : 0;
            var rows = new Bounds(center.X - width / 2, center.Y, center.X + width / 2, center.Y + height + shieldHeight);
            if (badge == null || !ShowsBadge)
                return rows;

            var badgeMiddle = new Vector2(rows.Left - BadgeOffset, center.Y + height / 2);
            return rows.Union(Bounds.FromCenter(badgeMiddle, new Vector2(FxPVPBadge.Size)));
        }
    }

    /// <summary>Whether the level is shown. Stacked bars have no room for it.</summary>
    public bool ShowsBadge { get; set; } = true;

    public void CreatePVPBadge(int creatureLevel, UnitTeam unitTeam)
    {
        badge = new FxPVPBadge();
        badge.Init(creatureLevel, unitTeam);
    }

    /// <summary>Marks a unit that a synergy has made more agile and aggressive.</summary>
    public void ShowSynergyAgilityAggressionComboIcon()
    {
        synergyAgilityAggressionComboIcon = Assets.GetSprite("icons/icon_speed");
        // An unhurt unit shows the icon alone.
        ShowHealthWhenFull = true;
        RefreshBar();
    }

    void RefreshLabel()
    {
        if (!Settings.Instance.LocalSave.DebugShowHP)
            return;

        int points = health.Sum(it => it.HP.Current);
        label ??= new WorldText();
        label.Write($"{points}", 12, new Color(1, 0, 0), Colors.DarkOutlineText);
    }

    protected override void Draw(SpriteBatch batch)
    {
        if (Tint.A <= 0)
            return;

        // The bar keeps its direction when the unit turns.
        var center = Object.World.Translation;
        var corner = center - new Vector2(width / 2, 0);
        float height = IsBig ? BigHealthHeight : HealthHeight;
        if (Settings.Instance.LocalSave.DebugShowHP)
            label?.Draw(batch, At(center, 0, height + 8));

        if (healthAlpha <= 0)
            return;

        if (ShowsOnlyBadge)
        {
            badge?.Draw(batch, Matrix3x2.CreateScale(LoneBadgeScale) * At(center, 0, 1));
            if (badge == null)
                DrawComboIcon(batch, At(center, 0, 1));

            return;
        }

        if (shieldAlpha > 0)
            DrawRow(batch, shield, corner + new Vector2(0, height - Border), ShieldHeight, shieldAlpha);

        DrawRow(batch, health, corner, height, healthAlpha);
        if (!isHealthVisible)
            return;

        DrawComboIcon(batch, At(corner, width + 4, height / 2));
        if (ShowsBadge)
            badge?.Draw(batch, At(corner, -BadgeOffset, height / 2));
    }

    void DrawComboIcon(SpriteBatch batch, Matrix3x2 position)
    {
        if (synergyAgilityAggressionComboIcon is { } icon)
            batch.Draw(icon, Matrix3x2.CreateScale(ComboIconScale) * position);
    }

    void DrawRow(SpriteBatch batch, List<BarPartInfo> row, Vector2 corner, float height, float alpha)
    {
        batch.DrawStretched(frame, new Vector2(width, height), At(corner, 0, 0), Color.White.WithAlpha(alpha).Premultiplied);

        float x = Border;
        foreach (var part in row)
        {
            if (part.Width > 0)
                DrawPart(batch, part, corner + new Vector2(x, Border), height - 2 * Border, alpha);

            x += part.MaxSize + Gap;
        }
    }

    void DrawPart(SpriteBatch batch, BarPartInfo part, Vector2 corner, float height, float alpha)
    {
        var size = new Vector2(MathF.Max(part.Width, MinWidth), height + part.ExtraHeight);
        var color = Color.Lerp(part.DefaultColor, Color.White, part.Flash).WithAlpha(alpha);
        batch.DrawStretched(fill, size, At(corner, 0, 0), color.Premultiplied);

        if (size.X <= 2 * Border)
            return;

        var shine = new Vector2(size.X - 2 * Border, size.Y * 0.4f);
        batch.DrawStretched(fill, shine, At(corner, Border, size.Y / 2), gloss.WithAlpha(gloss.A * alpha).Premultiplied);
    }

    static Matrix3x2 At(Vector2 from, float x, float y) => Matrix3x2.CreateTranslation(from.X + x, from.Y + y);
}
