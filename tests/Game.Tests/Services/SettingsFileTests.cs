using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class SettingsFileTests : IDisposable
{
    public void Dispose() => SettingsFile.Reload();

    [Fact]
    public void Settings_are_named_by_section_and_name()
    {
        var values = SettingsFile.Parse(["# words = none", "[time]", " server = a=b ", "", "[keys]", "server="]);
        Assert.Equal(new Dictionary<string, string> { ["time.server"] = "a=b", ["keys.server"] = "" }, values);
        Assert.Throws<InvalidDataException>(() => SettingsFile.Parse(["server"]));
    }

    [Theory]
    [InlineData("123", 123u)]
    [InlineData("0xFFFFFFFF", uint.MaxValue)]
    [InlineData("-1", null)]
    [InlineData("ff", null)]
    public void A_number_is_whole_or_a_fault(string text, uint? number)
    {
        SettingsFile.Set("time.port", text);
        if (number == null)
            Assert.Throws<InvalidDataException>(() => SettingsFile.GetNumber("time.port"));
        else
            Assert.Equal(number, SettingsFile.GetNumber("time.port"));
    }
}
