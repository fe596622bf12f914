namespace Skelmoor;

/// <summary>The badge at the left end of a health bar: the unit's level, in the colour of its side.</summary>
sealed class FxPVPBadge
{
    public const float Size = 10;
    const float IconScale = 0.5f, LevelSize = 7;

    readonly WorldText level = new();
    Sprite? icon;

    public void Init(int creatureLevel, UnitTeam team)
    {
        icon = Assets.GetSprite("ui/PVP_" + team);
        level.Write($"{creatureLevel}", LevelSize, Color.White, Colors.DarkOutlineText);
    }

    public void Draw(SpriteBatch batch, in Matrix3x2 transform)
    {
        if (icon != null)
            batch.Draw(icon, Matrix3x2.CreateScale(IconScale) * transform);

        level.Draw(batch, transform);
    }
}
