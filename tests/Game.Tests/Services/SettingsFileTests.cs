using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class SettingsFileTests : IDisposable
{
    public void Dispose() => SettingsFile.Reload();

    [Fact]
    public void The_games_settings_file_contains_all_settings_with_their_defaults()
    {
        var (values, faults) = SettingsFile.Read(Path.Combine(AppContext.BaseDirectory, SettingsFile.Name));
        Assert.Empty(faults);
        Assert.Equal(ProgramSetting.All.ToDictionary(it => it.Key, it => it.Value.Default), values);
    }

    /// <summary>The setting then has its default, and later lines are still read.</summary>
    [Theory]
    [InlineData("port", "neither")]
    [InlineData("port = abc", "1 to 65535")]
    [InlineData("port = 0", "1 to 65535")]
    [InlineData("port = -1", "1 to 65535")]
    [InlineData("prot = 5", "unknown")]
    [InlineData("ask = maybe", "yes or no")]
    [InlineData("server = two words", "host")]
    [InlineData("mustAgree = no", "duplicate")]
    [InlineData("[services]\nnews = somewhere", "address", 4)]
    [InlineData("[services]\narena = http://faraway.example", "https", 4)]
    [InlineData("[services]\nfolder = some/where", "path", 4)]
    [InlineData("[publisher]\nparameters = {", "JSON", 4)]
    [InlineData("[keys]\nsave = 0x12G4", "hexadecimal", 4, true)]
    [InlineData("[keys]\nsave 0x1234", "neither", 4, true)]
    public void An_invalid_line_is_reported_with_its_reason(string text, string reason, int line = 3, bool isFatal = false)
    {
        var (values, faults) = SettingsFile.Parse($"[time]\nmustAgree = yes\n{text}\n[online]\nconfig = yes".Split('\n'));
        var fault = Assert.Single(faults);
        Assert.Equal((line, isFatal), (fault.Line, fault.IsFatal));
        Assert.Contains(reason, fault.Reason);
        Assert.Equal(new() { ["time.mustAgree"] = "yes", ["online.config"] = "yes" }, values);
    }

    [Theory]
    [InlineData("123", 123u)]
    [InlineData("0xFFFFFFFF", uint.MaxValue)]
    public void A_number_may_be_hexadecimal(string text, uint number)
    {
        SettingsFile.Set("keys.save", text);
        Assert.Equal(number, SettingsFile.GetUInt("keys.save"));
    }
}
