namespace Skelmoor.Workbench;

static class Bench
{
    public static int? Run(string[] words) => null;
}
