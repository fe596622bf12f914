namespace Skelmoor.Tests;

public sealed class DebugUtilsTests
{
    [Fact]
    public void A_traced_line_names_the_method_that_wrote_it()
    {
        string here = $"[{Game.Ticks}] {typeof(DebugUtilsTests).FullName}.{nameof(A_traced_line_names_the_method_that_wrote_it)}";
        Assert.Equal(here + " x null 5", DebugUtils.Trace("x", null, 5));
        // a first number is the place of the named method on the call stack, which isn't that deep
        Assert.Equal($"[{Game.Ticks}] <Undefined type>.<Undefined method> x", DebugUtils.Trace(1000, "x"));
    }
}
