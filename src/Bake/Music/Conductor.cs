namespace Skelmoor.Bake;

/// <summary>
/// Turns the notes of a tune into phrases for every player, each slightly early or late, sharp or flat, as people play. The same tune
/// always gives the same phrases, so that it bakes to the same file.
/// </summary>
static class Conductor
{
    /// <summary>How far apart the first seeds of two musicians are. Each phrase takes one seed, and nobody plays this many.</summary>
    const int SeedsPerPerson = 100_000;

    public static List<(Player Player, double Side, Phrase Phrase)> CreateAllPhrases(Tune tune)
    {
        var phrases = new List<(Player, double, Phrase)>();
        int seed = 1;
        foreach (var (name, player) in Band.Players)
        {
            for (int person = 0; person < player.Count; person++)
            {
                double side = player.Side + player.Width * (person - (player.Count - 1) / 2.0);
                seed += SeedsPerPerson;
                phrases.AddRange(CreatePhrases(tune, name, player, seed).Select(phrase => (player, side, phrase)));
            }
        }

        return phrases;
    }

    static List<Phrase> CreatePhrases(Tune tune, string name, Player player, int seed)
    {
        var phrases = new List<Phrase>();
        var random = new Random(seed);
        // the first chord is played near the middle
        int[] voicing = [.. Enumerable.Repeat((int)player.Middle, 3)];
        double sectionStart = 0;
        foreach (var section in tune.Sections)
        {
            foreach (var note in section.Parts.GetValueOrDefault(name, []))
            {
                int[] keys = note.Keys;
                if (note.Chord != null)
                {
                    voicing = note.Chord.FindVoicing(voicing, player.Middle);
                    keys = voicing;
                }

                double start = sectionStart + section.GetSeconds(note.Start);
                double length = sectionStart + section.GetSeconds(note.End) - start;

                // a slurred note continues the last phrase
                if (note.IsSlurred && player.Instrument.CanSlur && phrases is [.., var phrase])
                {
                    double noteStart = start - phrase.Start;
                    PlayedNote[] heldNotes = HoldLastNote(phrase.Notes, noteStart);
                    phrases[^1] = phrase with { Notes = [.. heldNotes, CreateNote(note, keys[0], noteStart, length, player, random)] };
                    continue;
                }

                // a stroke without keys is written for drums; a tuned instrument plays it on its middle key
                foreach (int key in keys.DefaultIfEmpty((int)player.Middle))
                {
                    double delay = random.NextGaussian() * player.TimingJitter - player.Instrument.LatencySeconds;
                    seed++;
                    phrases.Add(new Phrase(start + delay, [CreateNote(note, key, start: 0, length, player, random)], seed));
                }
            }

            sectionStart += section.GetSeconds(section.Length);
        }

        return phrases;
    }

    /// <summary>Returns a note as this player plays it: slightly out of tune, and slightly louder or softer than written.</summary>
    /// <param name="start">seconds from the start of the phrase</param>
    static PlayedNote CreateNote(Note note, int key, double start, double length, Player player, Random random)
    {
        double force = note.Force + (note.Touch == Touch.Accent ? 0.13 : 0);
        return new PlayedNote(
            start,
            Length: GetDuration(length, note.Touch),
            Key: key + random.NextGaussian() * player.Detune,
            Force: Math.Clamp(force + random.NextGaussian() * 0.03, 0.05, 1),
            note.IsRolled);
    }

    /// <summary>Returns how many seconds a note sounds, which leaves a gap before the next one.</summary>
    static double GetDuration(double seconds, Touch touch) =>
        touch == Touch.Short ? seconds * 0.5 : seconds - Math.Min(seconds * 0.06, 0.05);

    /// <summary>Holds the last note until the next one.</summary>
    static PlayedNote[] HoldLastNote(PlayedNote[] notes, double nextStart) =>
        [.. notes[..^1], notes[^1] with { Length = nextStart - notes[^1].Start }];

    /// <summary>Returns a random number from -1 to 1, usually close to 0.</summary>
    static double NextGaussian(this Random random) => (random.NextDouble() + random.NextDouble() + random.NextDouble()) / 1.5 - 1;
}
