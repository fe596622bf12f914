namespace Skelmoor;

/// <summary>Plays the sounds of a battle's set: its version of the music, a quiet background, and occasional calls.</summary>
public sealed class AmbientSounds(int setId) : Component, IFrameHandler
{
    /// <summary>Seconds between two calls.</summary>
    static readonly FloatRange callInterval = new(7, 18);

    /// <summary>The range of the calls' positions along the road.</summary>
    static readonly FloatRange callRange = new(-500, 500);

    double nextCall;

    protected override void OnCreate()
    {
        AudioPlayer.Instance.Location = $"set{setId}";
        ScheduleCall();
    }

    // Loads files, so this happens while a curtain still hides the battle.
    protected override void OnStart() => SoundManager.PlayAmbient<SoundsPlace>(it => it.PlayAmbience(setId));

    protected override void OnDestroy()
    {
        AudioPlayer.Instance.Location = "";
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsPlace);
    }

    void ScheduleCall() => nextCall = Clock.Scaled + callInterval.GetRandom();

    public void OnFrame()
    {
        if (Clock.Scaled < nextCall)
            return;

        ScheduleCall();
        SoundManager.TryPlayAt<SoundsPlace>(new Vector3(callRange.GetRandom(), 0, 0), it => it.PlayCall());
    }
}
