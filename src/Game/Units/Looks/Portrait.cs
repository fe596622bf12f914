namespace Skelmoor;

/// <summary>The animated head and shoulders of a unit, or the picture of a battle item. The origin is at the unit's feet.</summary>
public sealed class Portrait : Component
{
    /// <summary>The height of the chest, where portraits are cut off.</summary>
    const float ChestHeight = 17.5f;

    /// <summary>How far people lean forward.</summary>
    const float HeadX = 1;

    /// <summary>The parts of a person's figure shown in a portrait.</summary>
    static readonly HashSet<string> bustParts = ["arm_far", "torso", "hair", "head", "hat", "arm_near"];

    /// <summary>Draws unavailable units in grey.</summary>
    public static readonly Material GreyMaterial = Material.CreateGrey(shade: Color.FromHex("cdbfb2"));

    /// <summary>Null until the portrait first shows.</summary>
    Renderer? renderer;

    bool isGrey;

    public required SkinnedCreature Unit { get; init; }

    /// <summary>Whether the unit is unavailable.</summary>
    public bool IsGrey
    {
        set
        {
            isGrey = value;
            ApplyMaterial();
        }
    }

    /// <summary>Adds a person. The caller clips everything below the chest.</summary>
    /// <param name="x">the middle of the head</param>
    /// <param name="y">the height of the chest</param>
    public static Portrait AddPerson(SceneObject parent, SkinnedCreature unit, TextAnchor anchor, float x, float y, float scale) =>
        Add(parent, unit, anchor, x - HeadX * scale, y - ChestHeight * scale, scale);

    /// <param name="y">the ground on which it stands</param>
    public static Portrait AddItem(SceneObject parent, CreatureType item, TextAnchor anchor, float x, float y, float scale = 1) =>
        Add(parent, new SkinnedCreature(item, Skin: 0), anchor, x, y, scale);

    /// <summary>Adds the tile of a person or battle item, centred on (x, y).</summary>
    public static SceneObject AddTile(SceneObject parent, SkinnedCreature unit, TextAnchor anchor, float x, float y, float scale = 1)
    {
        var tile = parent.AddIcon("ui/unit-tile-light", anchor, x, y).Object;
        tile.Scale = new Vector2(scale);
        AddTo(tile, unit);
        return tile;
    }

    /// <summary>Adds a person or battle item to a tile. The head extends above the rim.</summary>
    public static Portrait AddTo(SceneObject tile, SkinnedCreature unit)
    {
        var view = tile.AddStretched("view", new Padding(-6, -18, -6, 6.5f)).Object;
        view.Add<ClipRect>();
        return UnitsManager.IsHumanItem(unit.CreatureType)
            ? AddItem(view, unit.CreatureType, TextAnchor.LowerCenter, 0, 5, scale: 1.05f)
            : AddPerson(view, unit, TextAnchor.LowerCenter, -2, -1, scale: 1.52f);
    }

    /// <summary>Returns a unit's figure, or that of the default skin as a fallback.</summary>
    public static Figure GetFigure(SkinnedCreature unit) =>
        Figures.TryGet(unit.ToString(), out var skinned) ? skinned : Figures.Get(unit.CreatureType.ToString());

    static Portrait Add(SceneObject parent, SkinnedCreature unit, TextAnchor anchor, float x, float y, float scale)
    {
        var root = parent.AddRect("portrait", anchor, x, y, 0, 0).Object;
        root.Scale = new Vector2(scale);
        return root.Add(new Portrait { Unit = unit });
    }

    protected override void OnCreate()
    {
        if (FindSprite() is { } sprite)
            renderer = Object.Add(new SpriteRenderer { Sprite = sprite });
        else
            renderer = AddFigure();

        ApplyMaterial();
    }

    void ApplyMaterial() => renderer?.Material = isGrey ? GreyMaterial : null;

    /// <returns>null for people, who have a figure</returns>
    Sprite? FindSprite()
    {
        string type = Unit.CreatureType.ToString();
        // The gunner's card shows her minigun.
        string spriteName = UnitsManager.IsSpecialHuman(Unit.CreatureType) ? "items/special_minigun" : "items/" + type;
        return Assets.TryGetSprite(spriteName, out var sprite) ? sprite : null;
    }

    FigureRenderer AddFigure()
    {
        Object.Add(new Animator { Figure = GetFigure(Unit) });
        return Object.Add(new FigureRenderer { Parts = UnitsManager.IsAnyHumanPerson(Unit.CreatureType) ? bustParts : null });
    }
}
