using Skelmoor.Workbench;

namespace Skelmoor.Tests;

/// <summary>Lets the meter watch two seconds of made-up pictures, on which a rectangle flashes.</summary>
public sealed class FlashMeterTests
{
    const int Width = FlashMeter.Columns, Height = FlashMeter.Rows, Seconds = 2;

    /// <param name="paint">returns the colour at a time, in seconds, and at a position from 0 to 1</param>
    static bool IsDangerous(Func<double, Vector2, string> paint)
    {
        var meter = new FlashMeter();
        double most = 0;
        for (int i = 0; i < Seconds * SwingCounter.ValuesPerSecond; i++)
        {
            byte[] bytes = new byte[Width * Height * 4];
            for (int pixel = 0; pixel < Width * Height; pixel++)
            {
                var position = new Vector2((float)(pixel % Width) / Width, (float)(pixel / Width) / Height);
                string color = paint((double)i / SwingCounter.ValuesPerSecond, position);
                BitConverter.TryWriteBytes(bytes.AsSpan(pixel * 4), Color.FromHex(color).Premultiplied);
            }

            most = Math.Max(most, meter.Add(new Pixels(Width, Height, bytes)));
        }

        return most > FlashMeter.MaxFlashes;
    }

    static bool IsLit(double time, double perSecond) => time * perSecond % 1 < 0.5;

    /// <param name="side">of the flashing rectangle, as a share of the picture's width and height</param>
    [Theory]
    [InlineData(4, 0.34, "333333", "cccccc", true)]
    [InlineData(2, 0.34, "333333", "cccccc", false)]
    [InlineData(10, 1, "333333", "cccccc", true)]
    [InlineData(4, 0.15, "333333", "cccccc", false)]
    [InlineData(4, 1, "8c8c8c", "999999", false)]
    [InlineData(4, 1, "f0f0f0", "ffffff", false)]
    [InlineData(4, 1, "000000", "900000", true)]
    public void Large_and_strong_flashes_are_dangerous_if_there_are_more_than_three_per_second(
        double perSecond, float side, string dark, string bright, bool isDangerous)
    {
        Assert.Equal(isDangerous, IsDangerous((time, position) =>
            position.X < side && position.Y < side && IsLit(time, perSecond) ? bright : dark));
    }

    [Fact]
    public void Flashes_that_follow_each_other_in_different_places_are_counted_together() =>
        Assert.True(IsDangerous((time, position) =>
        {
            bool isTurn = position.X < 1 / 6.0 == time * 4 % 2 < 1;
            return isTurn && position.X < 1 / 3.0 && IsLit(time, perSecond: 4) ? "cccccc" : "333333";
        }));
}
