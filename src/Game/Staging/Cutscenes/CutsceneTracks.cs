namespace Skelmoor;

/// <summary>The volume of a source; silence while the player has switched sounds off.</summary>
public sealed class TLAudioSourceTrack(AudioSource source, IReadOnlyList<TimelineClip<float>> clips)
    : NumberTrack(volume => source.Volume = SoundManager.IsSoundOn ? volume : 0, clips);

/// <summary>The opacity of a graphic, whose object is active only while anything of it shows.</summary>
public sealed class TLFadeTrack(Graphic graphic, IReadOnlyList<TimelineClip<float>> clips)
    : NumberTrack(alpha => Fade(graphic, alpha), clips)
{
    static void Fade(Graphic graphic, float alpha)
    {
        graphic.Object.Active = alpha > 0;
        graphic.Color = graphic.Color.WithAlpha(alpha);
    }
}

/// <summary>The local place of an object; outside its clips that is the origin.</summary>
public sealed class TLPositionTrack(SceneObject target, IReadOnlyList<TimelineClip<Vector3>> clips) : MixTrack<Vector3>(clips)
{
    public override void Evaluate(double time) => target.Position = Sum(time, static place => place);
}

/// <summary>The local scale of an object; outside its clips it has no size.</summary>
public sealed class TLScaleTrack(SceneObject target, IReadOnlyList<TimelineClip<Vector2>> clips) : MixTrack<Vector2>(clips)
{
    public override void Evaluate(double time) => target.Scale = Sum(time, static scale => new Vector3(scale, 0)).AsVector2();
}

/// <summary>What a balloon says: each clip is the key of a text.</summary>
public sealed class TLBalloonTrack(TLBalloon balloon, IReadOnlyList<TimelineClip<string>> clips) : MixTrack<string>(clips)
{
    public override void Evaluate(double time)
    {
        if (ClipAt(time) is not { } line)
        {
            balloon.Hide(instantly: false);
            return;
        }
        balloon.Show(instantly: false);
        balloon.SetText(line.Value);
    }
}
