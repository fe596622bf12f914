namespace Skelmoor.Tests;

public sealed class SlotSetTests
{
    [Fact]
    public void A_new_member_takes_the_place_that_was_freed_last_and_the_set_may_change_during_a_loop()
    {
        SlotSet<string> set = [];
        foreach (string name in new[] { "a", "b", "c", "d" })
            Assert.True(set.Add(name));

        Assert.False(set.Add("b"));
        set.Remove("a");
        set.Remove("c");
        set.Add("e");
        Assert.Equal(["b", "e", "d"], set);

        List<string> visited = [];
        foreach (string name in set)
        {
            visited.Add(name);
            set.Remove("d");
            set.Add("f");
        }

        // f took the place of d, which the loop hadn't reached yet
        Assert.Equal(["b", "e", "f"], visited);
    }
}
