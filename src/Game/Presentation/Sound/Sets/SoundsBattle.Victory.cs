namespace Skelmoor;

/// <summary>Sounds of people who have won. They aren't in the group of battle sounds, which becomes quiet then.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundList soundsCheerMan =
        CreateList(owner, AddSource, sources: 4, SoundList.OverflowBehaviour.IgnoreRequest, pitchRange: 0.05f);
    readonly SoundList soundsCheerWoman =
        CreateList(owner, AddSource, sources: 3, SoundList.OverflowBehaviour.IgnoreRequest, pitchRange: 0.05f);
    readonly SoundList soundsRunning =
        CreateList(owner, AddSource, sources: 2, SoundList.OverflowBehaviour.IgnoreRequest, pitchRange: 0.06f);

    public void PlayCheer(CreatureTemplate.CreatureGender gender)
    {
        var sounds = gender == CreatureTemplate.CreatureGender.Female ? soundsCheerWoman : soundsCheerMan;
        sounds.PlaySound();
    }

    public void PlayRunningStep() => soundsRunning.PlaySound();
}
