/*
 * Plays the single sounds of the map and the looping bells, without an audio source of its own.
 * Clips go to the sources of SoundsCommon through PlayCommon or, for the bells,
 * SoundManager.TryPlayOn. Boxes use SourcePack, a few events SourceLoot, the bells SourceMusicLoop
 * and the rest SourceGuiAddit, so a box doesn't displace a message or the bells. Only the bells
 * must be ended by a call, StopXmasBells.
 */
namespace Skelmoor;

/// <summary>The sounds of the map and its screens, played on the shared sources.</summary>
public sealed partial class SoundsMap : SoundSet
{
    readonly SoundClip soundChestFall = LoadByFieldName();
    readonly SoundClip soundChestFallHalloween = LoadByFieldName();
    readonly SoundClip soundChestOpenMilitary = LoadByFieldName();
    readonly SoundClip soundChestOpenLegendary = LoadByFieldName();
    readonly SoundClip soundCraft = LoadByFieldName();
    readonly SoundClip soundEnterMap = LoadByFieldName();
    readonly SoundClip soundNewQuest = LoadByFieldName();
    readonly SoundClip soundRankMenuOpen = LoadByFieldName();
    readonly SoundClip soundStartMission = LoadByFieldName();
    readonly SoundClip soundStartMissionNoFuel = LoadByFieldName();
    readonly SoundClip soundUpgrade = LoadByFieldName();
    readonly SoundClip soundWarningMessage = LoadByFieldName();
    readonly SoundClip soundPVPStartButton = LoadByFieldName();
    readonly SoundClip soundPVPNextLeague = LoadByFieldName();
    readonly SoundClip soundBells = LoadByFieldName();

    /// <summary>
    /// Any box other than HWBox gets the ordinary fall, so a new box already has a sound here,
    /// unlike in PlayChestOpen.
    /// </summary>
    public void PlayChestFall(Shop.Box boxType) =>
        PlayCommon(boxType == Shop.Box.HWBox ? soundChestFallHalloween : soundChestFall, common => common.SourcePack);

    /// <summary>Plays the opening of a box. The Halloween box has no opening sound.</summary>
    public void PlayChestOpen(Shop.Box boxType)
    {
        // HWBox reaches the last condition, fails it and ends silently; a box that none of the
        // branches knows passes it and is logged as an error. A new box therefore needs its own
        // branch.
        if (boxType == Shop.Box.Shop_Box1)
            PlayCommon(soundChestOpenMilitary, common => common.SourcePack);
        else if (boxType == Shop.Box.LegBox)
            PlayCommon(soundChestOpenLegendary, common => common.SourcePack);
        else if (boxType != Shop.Box.HWBox)
            Log.Error($"Sound for box {boxType} is not found in SoundsMap.PlayChestOpen()");
    }

    public void Craft() => PlayCommon(soundCraft, common => common.SourceGuiAddit);

    public void EnterTheMap() => PlayCommon(soundEnterMap, common => common.SourceGuiAddit);

    public void NewQuest() => PlayCommon(soundNewQuest, common => common.SourceGuiAddit);

    /// <summary>
    /// SourceLoot also plays button taps, so a tap and this sound share one source.
    /// </summary>
    public void GainRankOrUnit() => PlayCommon(soundRankMenuOpen, common => common.SourceLoot);

    public void StartMission() => PlayCommon(soundStartMission, common => common.SourceGuiAddit);

    public void StartMissionWithoutFuel() => PlayCommon(soundStartMissionNoFuel, common => common.SourceLoot);

    public void Upgrade() => PlayCommon(soundUpgrade, common => common.SourceGuiAddit);

    public void PlayWarning() => PlayCommon(soundWarningMessage, common => common.SourceGuiAddit);

    public void PVPStartButton() => PlayCommon(soundPVPStartButton, common => common.SourceGuiAddit);

    public void PVPNextLeague() => PlayCommon(soundPVPNextLeague, common => common.SourceLoot);

    /// <summary>Starts the bells, which ring until <see cref="StopXmasBells"/>.</summary>
    public void XmasBells() => SoundManager.TryPlayOn<SoundsCommon>(common =>
        Play(soundBells, common.SourceMusicLoop, loop: true, checkAlreadyPlaying: true));

    /// <summary>
    /// Stops whatever is on SourceMusicLoop, not only the bells. They loop, so they don't end by
    /// themselves.
    /// </summary>
    public void StopXmasBells() => SoundManager.TryPlayOn<SoundsCommon>(common => common.SourceMusicLoop.Stop());
}
