using Skelmoor.Skedra;

namespace Skelmoor.Tests;

public sealed class EffectsTests : EngineTest
{
    static readonly Texture texture = new("door", 4, 4);

    readonly SceneObject it;

    public EffectsTests() => it = new("it");

    [Fact]
    public void The_camera_shakes_after_a_ground_hit_or_a_shot_and_comes_to_rest()
    {
        var camera = it.Add<Camera>();
        var shaker = it.Add<CameraController>();

        shaker.ShakeOnGroundHit(duration: 1, multiplier: 2);

        float[] offsets = [.. Enumerable.Range(0, 60).Select(_ => Offset())];
        Assert.InRange(offsets.Take(20).Max(), 3, 10);
        Assert.InRange(offsets.Skip(45).Max(), 0.01f, 4);
        Assert.Equal(0, offsets[^1]);

        shaker.ShakeOnBulletShot();
        Assert.Equal(3, Offset(), 0.2f);

        // the second shot moves the camera from its current position, but less far, because it follows so soon
        var first = camera.Offset;
        shaker.ShakeOnBulletShot();
        Frames(1);
        Assert.Equal(0.75f, Vector2.Distance(first, camera.Offset), 0.2f);
        Frames(6);
        Assert.Equal(default, camera.Offset);

        shaker.ShakeOnGroundHit(duration: 6, multiplier: 1);
        Frames(10);
        Assert.NotEqual(default, camera.Offset);
        shaker.StopShake();
        Assert.Equal(default, camera.Offset);

        float Offset()
        {
            Frames(1);
            return camera.Offset.Length();
        }
    }

    [Fact]
    public void The_view_swings_widely_at_most_three_times_per_second_however_much_explodes()
    {
        var camera = it.Add<Camera>();
        var shaker = it.Add<CameraController>();
        const int seconds = 10, framesPerSwing = 8;
        int swings = 0;
        int swingStart = -framesPerSwing;
        for (int frame = 0; frame < 60 * seconds; frame++)
        {
            if (frame % 9 == 0)
                shaker.ShakeOnBulletShot();
            if (frame % 7 == 0)
                shaker.ShakeOnGroundHit(duration: 0.5f, multiplier: 2);

            Frames(1);
            bool isWide = camera.Offset.Length() > 2;
            if (isWide && frame >= swingStart + framesPerSwing)
            {
                swings++;
                swingStart = frame;
            }
        }

        Assert.InRange(swings, 2 * seconds, 3 * seconds);
    }

    [Fact]
    public void An_explosion_shakes_the_view_with_full_strength_right_after_a_barrel_has_landed()
    {
        var camera = it.Add<Camera>();
        var shaker = it.Add<CameraController>();
        shaker.ShakeOnGroundHit(duration: 0.3f, multiplier: 0.6f);
        Frames(10);

        shaker.ShakeOnGroundHit(duration: 0.5f, multiplier: 2);
        Frames(3);
        Assert.InRange(camera.Offset.Length(), 3, 10);
    }

    [Fact]
    public void A_shaken_object_comes_back_to_its_place()
    {
        int completions = 0;
        var restPosition = new Vector3(10, 20, 5);
        var shake = new ShakeAnimation();
        // replaced by the next one, so its end isn't reported
        shake.Shake(it, restPosition, loops: 1, () => completions += 100);
        Frames(2);
        shake.Shake(it, restPosition, loops: 2, () => completions++);
        Frames(3);
        Assert.Equal(3, Vector3.Distance(restPosition, it.Position), 0.01f);
        Frames(10);
        Assert.Equal((restPosition, 1), (it.Position, completions));
    }

    static Sprite CreateSprite(char name) =>
        new() { Name = $"{name}", Texture = texture, TextureArea = (0, 0, 4, 4), Size = Vector2.One, Pivot = default };

    [Fact]
    public void A_doors_animation_raises_its_event_when_the_door_is_open()
    {
        Sprite[] blue = [.. "123".Select(CreateSprite)];
        Sprite[] red = [.. "12".Select(CreateSprite)];
        var shown = it.Add<SpriteRenderer>();
        var door = it.Add(new RepaintableAnimation { FrameSeconds = Clock.Step, EventFrames = [2] });
        var openedDoors = new List<RepaintableAnimation>();
        door.OnAnimationEvent += openedDoors.Add;
        door.Init(new SpriteHolder(blue));
        door.Restart();
        Frames(3);
        Assert.Same(door, Assert.Single(openedDoors));
        Assert.Same(blue[2], shown.Sprite);

        door.Init(new SpriteHolder(red));
        Frames(3);
        Assert.Equal(red[0], shown.Sprite);
        Assert.False(door.Playing);
    }

    [Fact]
    public void Cutscene_stripes_slide_during_a_pause_and_can_disappear_at_once()
    {
        it.Add<Rect>();

        var stripes = Stripes.AddTo(it);
        Assert.False(stripes.Active);

        Clock.Scale = 0;

        // a hidden stripe is 36 units outside the picture
        stripes.Show(animate: true);
        Assert.True(stripes.Active);
        Assert.Equal(36, stripes.TopStripe.AnchoredPosition.Y);

        Frames(9);
        Assert.InRange(stripes.TopStripe.AnchoredPosition.Y, 1, 35);

        stripes.Hide(animate: false);
        Assert.False(stripes.Active);
        Assert.Equal(-36, stripes.BottomStripe.AnchoredPosition.Y);

        stripes.Show(animate: false);
        Frames(30);
        Assert.True(stripes.Active);
        Assert.Equal(0, stripes.BottomStripe.AnchoredPosition.Y);

        stripes.Hide(animate: true);
        Frames(17);
        Assert.True(stripes.Active);

        Frames(2);
        Assert.False(stripes.Active);
    }

    [Fact]
    public void Moving_elements_return_to_their_place_when_they_are_disabled()
    {
        var rect = it.Add<Rect>();
        rect.AnchoredPosition = new(3, 5);

        // a jump by 6 units, after two seconds
        var jumping = it.Add<JumpingAnimation>();
        Frames(119);
        Assert.Equal(5, rect.AnchoredPosition.Y);
        Frames(7);
        Assert.Equal(11, rect.AnchoredPosition.Y, 0.01f);
        Frames(10);
        jumping.Enabled = false;
        Assert.Equal(new(3, 5), rect.AnchoredPosition);

        // it waits another two seconds before it jumps
        jumping.Enabled = true;
        Frames(119);
        Assert.Equal(new(3, 5), rect.AnchoredPosition);
        jumping.Enabled = false;

        // there and back in a second each, so that it is on its way back after 75 frames
        var sliding = it.Add(new DOAnchorPos { StartPos = new(1, 1), EndPos = new(61, 1) });
        Frames(75);
        Assert.Equal(46, rect.AnchoredPosition.X, 0.01f);
        sliding.Enabled = false;
        Assert.Equal(new(1, 1), rect.AnchoredPosition);
    }

    [Fact]
    public void A_rotation_runs_from_the_first_angle_to_the_second_and_waits_during_a_pause()
    {
        // backwards through 180 degrees, in four frames
        Timing.RunRoutine(AnimationHelper.AnimateLocalEulerAngles(4 * Clock.Step, it, 350, 10));

        var angles = new List<float>();
        for (int frame = 0; frame < 6; frame++)
        {
            Clock.Scale = frame == 2 ? 0 : 1;
            Frames(1);
            angles.Add(MathF.Round(it.Angle));
        }

        Assert.Equal([265, 180, 180, 95, 10, 10], angles);
    }
}
