using System.Text;
using System.Text.Json.Nodes;

namespace Skelmoor.Tests;

/// <summary>
/// Loads the game's own tables with some rows replaced. A test replaces the rows whose numbers it relies on, because balancing may change
/// them.
/// </summary>
static class GivenTables
{
    public static void Load(params (string Row, JsonNode Value)[] rows)
    {
        Assets.Load();
        FontsController.Create();

        var table = JsonNode.Parse(Assets.ReadBytes(WebConfigLoader.DefaultConfigFile))!.AsObject();
        foreach (var (row, value) in rows)
        {
            Assert.True(table.ContainsKey(row), $"The tables have no {row}.");
            table[row] = value;
        }

        Assert.True(WebConfigLoader.Readers.Apply(ConfigValues.Read(Encoding.UTF8.GetBytes(table.ToJsonString()), new ConfigReport())));
    }
}
