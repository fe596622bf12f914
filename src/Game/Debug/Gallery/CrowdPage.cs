/*
 * Sets up a road scene from a backdrop, the parked bus, a barricade picture and a crowd, with
 * buttons for the crowd's size and the speed of the clock. No battle is started here.
 */
namespace Skelmoor.Debugging;

/// <summary>The road of the first villages with everybody on it.</summary>
sealed class CrowdPage : GalleryPage
{
    const float BarricadeX = 241;

    /// <summary>
    /// Set by Build; the size choices read it, so Build has to run before one of them is picked or
    /// drawn.
    /// </summary>
    Crowd crowd = null!;

    public override double SecondsBeforeShot => 6;

    public override void Build()
    {
        new SceneObject("backdrop", Root).Add(new BackgroundManager { Camera = Camera }).InitCutscene();
        ParkedBus.Build(Root);
        AddPicture("stage/barricade-whole", BarricadeX, 0, 91);
        crowd = new SceneObject("crowd", Root).Add<Crowd>();
        crowd.Fill();
    }

    public override void LayOut() => LookAtRoad();

    void AddPicture(string name, float x, float y, float depth)
    {
        var thing = new SceneObject(name, Root) { Position = new Vector3(x, y, depth) };
        thing.Add(new SpriteRenderer { Sprite = Assets.GetSprite(name) });
    }

    /// <summary>
    /// Pause is a switch: at scale 0 it sets 1, at any other scale it sets 0. Pausing from Slow and
    /// picking it again therefore goes on at 1, not at 0.25.
    /// </summary>
    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            .. new[] { 8, 16, 40, 80 }.Select(size => new Choice($"{size} fighters", () => crowd.Size = size, () => crowd.Size == size)),
            new Choice("Pause", () => Clock.Scale = Clock.Scale == 0 ? 1 : 0, () => Clock.Scale == 0, Key.Space),
            new Choice("Slow", () => Clock.Scale = 0.25, () => Clock.Scale == 0.25),
            new Choice("Normal", () => Clock.Scale = 1, () => Clock.Scale == 1),
            new Choice("Fast", () => Clock.Scale = 3, () => Clock.Scale == 3),
        ],
    ];
}
