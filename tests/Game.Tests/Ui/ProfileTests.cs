namespace Skelmoor.Tests;

public sealed class ProfileTests : HudTest
{
    /// <summary>A backspace deletes one letter, or all of them after Ctrl+A.</summary>
    [Theory]
    [InlineData("\b\b\bMaud of Hollin Terminus", Key.Enter, "Maud of Hollin")]
    [InlineData(" <b>", Key.Enter, "Old b")]
    [InlineData("\b\b\b\b ", Key.Enter, "Old")]
    [InlineData("er\u0001Maud", Key.Enter, "Maud")]
    [InlineData("\u0001\b", Key.Enter, "Old")]
    [InlineData("er\u0001", Key.Enter, "Older")]
    [InlineData("er", Key.Escape, "Old")]
    public void All_keys_go_to_the_name_field_while_the_player_types(string typedText, Key last, string name)
    {
        Settings.Instance.PlayerName = "Old";

        var profile = Menus.Present<ProfileMenu>()!;
        Frames(60);

        var field = profile.Object.GetInChildren<TextField>().Single();
        Tap(field);

        foreach (char letter in typedText)
            Input.Type(letter);

        // would press the selected button
        Input.Press(Key.Space);
        Frames(1);
        Assert.DoesNotContain("<", field.Label.Text);
        Input.Press(last);
        Frames(2);
        Assert.Equal(name, Settings.Instance.PlayerName);
        Assert.Equal(name, field.Label.Text);
        Assert.True(profile.IsShowing);
        Assert.False(field.IsOpen);

        Input.Press(Key.Escape);
        Frames(1);
        Assert.False(profile.IsShowing);
    }
}
