namespace Skelmoor;

/// <summary>Sets the volume of a source; 0 while the player has switched sounds off.</summary>
public sealed class TLAudioSourceTrack(AudioSource source, IReadOnlyList<TimelineClip<float>> clips)
    : FloatTrack(volume => source.Volume = SoundManager.IsSoundOn ? volume : 0, clips);

/// <summary>Sets the opacity of a graphic. Its object is inactive while it is invisible.</summary>
public sealed class TLFadeTrack(Graphic graphic, IReadOnlyList<TimelineClip<float>> clips)
    : FloatTrack(alpha => Fade(graphic, alpha), clips)
{
    static void Fade(Graphic graphic, float alpha)
    {
        graphic.Object.Active = alpha > 0;
        graphic.Color = graphic.Color.WithAlpha(alpha);
    }
}

/// <summary>Sets the local position of an object; the origin outside the clips.</summary>
public sealed class TLPositionTrack(SceneObject target, IReadOnlyList<TimelineClip<Vector3>> clips) : MixTrack<Vector3>(clips)
{
    public override void Evaluate(double time) => target.Position = Sum(time, position => position);
}

/// <summary>Sets the local scale of an object; zero outside the clips.</summary>
public sealed class TLScaleTrack(SceneObject target, IReadOnlyList<TimelineClip<Vector2>> clips) : MixTrack<Vector2>(clips)
{
    public override void Evaluate(double time) => target.Scale = Sum(time, scale => new Vector3(scale, 0)).AsVector2();
}

/// <summary>Sets the text of a balloon by its key. The balloon is hidden between clips.</summary>
public sealed class TLBalloonTrack(TLBalloon balloon, IReadOnlyList<TimelineClip<string>> clips) : MixTrack<string>(clips)
{
    public override void Evaluate(double time)
    {
        if (FindClip(time) is not { } line)
        {
            balloon.Hide(instantly: false);
            return;
        }

        balloon.Show(instantly: false);
        balloon.SetText(line.Value);
    }
}
