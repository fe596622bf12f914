/*
 * Plays animations on demand, in a scene with a parked bus and in a small panel of interface
 * pictures. Build prepares the backdrop and the bus, keeps the objects to be animated in fields,
 * and then lets BuildUI create the panel. Rows turns those fields into choices, so Build has to
 * run before Rows is read. The interface has its own camera and layer, which keeps it still while
 * the scene's camera shakes.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Animations: the bus's door and hatch, a shaking camera, and small movements of the interface.</summary>
sealed class MotionPage : GalleryPage
{
    /// <summary>A layer for the page's own interface, which the shaking camera doesn't draw.</summary>
    const int Layer = 1;

    static readonly Color[] rareColors = [Color.FromHex("820ea7"), Color.FromHex("8f24af"), Color.FromHex("de00ff")];

    /// <summary>
    /// One instance for the whole page, so repeated jolts go through the same animation object.
    /// </summary>
    readonly ShakeAnimation shake = new();
    CameraController cameraController = null!;
    BusPresenter bus = null!;
    RepaintableAnimation door = null!;
    RepaintableAnimation hatch = null!;
    Stripes stripes = null!;
    SceneObject panel = null!;
    SceneObject gear = null!;
    SceneObject star = null!;

    public static IEnumerable<NamedPage> Pages => [new("motion", () => new MotionPage())];

    /// <summary>
    /// Method groups such as door.Restart bind their object when the property is read, not when a
    /// choice is pressed. Before Build these fields are still null. The lambdas read their fields
    /// only when they run.
    /// </summary>
    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Door", door.Restart),
            new Choice("Hatch", hatch.Restart),
            new Choice("Engine", bus.StartSmokeRolling),
            new Choice("Hop", () => bus.Skin.LayerEffects!.Jump()),
            new Choice("Rumble", () => cameraController.ShakeOnGroundHit(duration: 2, multiplier: 1)),
            new Choice("Stomp", () => cameraController.ShakeOnGroundHit(duration: 0.5f, multiplier: 8)),
            new Choice("Kick", cameraController.ShakeOnBulletShot),
            new Choice("Still", cameraController.StopShake),
            new Choice("Jolt", () => shake.Shake(panel, initialPosition: Vector3.Zero, loops: 3)),
            new Choice("Jump", () => JumpingAnimation.GetOnceSequence(star.Rect, originalY: 0, JumpingAnimation.BigJump)),
            new Choice("Turn", RotateGear),
            new Choice("Stripes", ToggleStripes, () => stripes.Active),
        ],
    ];

    public override void Build()
    {
        VisibleArea = new Bounds(-350, 0, 290, 250);
        // Takes the controller already on the camera if there is one, so the camera doesn't get a
        // second.
        cameraController = Camera.Object.GetOrAdd<CameraController>();
        new SceneObject("backdrop", Root).Add(new BackgroundManager { Camera = Camera }).InitCutscene();
        bus = ParkedBus.Build(Root);
        // Comes before the lines that read bus.Skin, so door and hatch are taken from the spawned
        // bus.
        bus.SpawnBus();
        door = bus.Skin.DoorAnimation;
        hatch = bus.Skin.DoorTop;
        // Activates the hatch's object so that it is there before its animation is first
        // restarted.
        hatch.Object.Active = true;
        BuildUI();
    }

    void BuildUI()
    {
        // Layers is a bit mask: 1 << 1 is 2, which selects only layer 1. The canvas below must
        // carry the same layer number, or this camera wouldn't draw it.
        var camera = new SceneObject("interface camera", Root).Add(new Camera { Background = null, Layers = 1 << Layer, Order = 1 });
        var canvas = new SceneObject("canvas", Root) { Layer = Layer };
        canvas.Add(new Canvas { Camera = camera });
        canvas.Add<CanvasHUDScaler>();
        stripes = Stripes.AddTo(canvas);
        panel = canvas.AddImage("ui/window", TextAnchor.MiddleCenter, 30, 20, 290, 70).Object;

        panel.AddImage("ui/light-rays", TextAnchor.MiddleCenter, -90, 0, 60, 60).Object.Add<Rotate>();
        // Its y of 0 must match the originalY that the Jump choice passes, or the star would come
        // to rest at another height.
        star = panel.AddImage("ui/star-full", TextAnchor.MiddleCenter, -90, 0).Object;
        panel.AddImage("ui/mark-new", TextAnchor.MiddleCenter, -40, 0).Object.Add<JumpingAnimation>();
        panel.AddImage("ui/badge-level-golden", TextAnchor.MiddleCenter, 0, 0).Object
            .Add(new DOAnchorPos { StartPos = new(0, -6), EndPos = new(0, 6), Ease = Ease.InOutSine });
        gear = panel.AddImage("icons/menu_settings", TextAnchor.MiddleCenter, 45, 0).Object;
        panel.AddImage("icons/unit_type_melee", TextAnchor.MiddleCenter, 82, 0, 32, 32);
        // The same icon as the one before, recoloured, so the two can be compared side by side.
        panel.AddImage("icons/unit_type_melee", TextAnchor.MiddleCenter, 117, 0, 32, 32).Object
            .Add<ReplaceImageColors>().SetColors(rareColors);
    }

    /// <summary>
    /// The angles are absolute, so each press turns from 0 to 180 within 0.4 seconds and not on
    /// from where the gear stands.
    /// </summary>
    void RotateGear() => gear.Rect.RunRoutineOnSceneObject(AnimationHelper.AnimateLocalEulerAngles(0.4f, gear, 0, 180, Ease.InOutQuad));

    /// <summary>
    /// Active picks the direction here and is also what the Stripes choice reports as its state, so
    /// the two agree.
    /// </summary>
    void ToggleStripes()
    {
        if (stripes.Active)
            stripes.Hide(animate: true);
        else
            stripes.Show(animate: true);
    }
}
