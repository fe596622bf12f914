using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A radio that plays its lines in order, a few at a time and with long pauses, so that a fight ends before they repeat.
/// </summary>
public sealed class MissionObjectRadio : SimpleMissionObject
{
    const UnitReplics.ReplicType LinesType = UnitReplics.ReplicType.Radio;
    const float FirstPauseSeconds = 10, PauseSeconds = 32, SecondsBetweenLines = 0.2f;
    const int LinesPerBroadcast = 3;

    static readonly Vector3 balloonTip = new(0, 50, -0.01f);

    Animator animator = null!;

    public override void InitGame(MissionInfo.MissionObject record)
    {
        base.InitGame(record);
        animator = ItemBody.AddTo(Object, "radio");
        animator.Play(ClipData.HashIdle);

        // Without any lines, the radio is silent.
        if (UnitReplics.Instance.Infos[LinesType].Count > 0)
            this.RunRoutineOnSceneObject(CoBroadcast());
    }

    IEnumerator<float> CoBroadcast()
    {
        yield return Timing.WaitForSeconds(FirstPauseSeconds);

        // Most fights end before the last lines, so the radio of each set begins with other ones.
        int firstLine = (GameController.Settings.Mission.SetId - 1) * LinesPerBroadcast;
        for (int line = firstLine; ; line++)
        {
            while (!FxBalloon.CanSpawnBalloon(ignoreCooldown: true))
                yield return Timing.WaitForSeconds(FirstPauseSeconds);

            int lineCount = UnitReplics.Instance.Infos[LinesType].Count;
            string text = UnitReplics.Instance.GetReplic(LinesType, line % lineCount);
            var balloon = FxBalloon.Spawn(animator.Object.Parent, balloonTip, text, LinesType);
            animator.Play(ClipData.HashSpecial);
            yield return Timing.WaitForSeconds((balloon?.BalloonFullLifeTimeSec ?? 0) + SecondsBetweenLines);

            bool isBroadcastOver = (line + 1) % LinesPerBroadcast == 0;
            if (!isBroadcastOver)
                continue;

            animator.Play(ClipData.HashIdle);
            yield return Timing.WaitForSeconds(PauseSeconds);
        }
    }
}
