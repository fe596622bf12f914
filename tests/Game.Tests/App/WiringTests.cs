using System.Reflection;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>
/// Checks that the lists of saved objects and of configuration readers are complete. They are written by hand, and a missing class would
/// lose a player's data or read nothing.
/// </summary>
public sealed class WiringTests : EngineTest
{
    [Fact]
    public void Every_saveable_is_registered_once()
    {
        Saveables.Register();
        var registered = SaveGameService.Instance.Saveables;

        AssertNoneMissing<ISaveable>(registered, nameof(Saveables));
        Assert.Distinct(registered);
    }

    [Fact]
    public void Every_configuration_reader_is_registered() => AssertNoneMissing(WebConfigLoader.Readers.All, "the readers");

    /// <summary>
    /// Asserts that every T of the game is in the list. Classes that need arguments and aren't in a static field are skipped: they are
    /// parts of others, which forward the calls.
    /// </summary>
    static void AssertNoneMissing<T>(IEnumerable<T> registered, string list) where T : class
    {
        const BindingFlags anyAccess = BindingFlags.Public | BindingFlags.NonPublic;
        var types = typeof(Game).Assembly.GetTypes().Where(type => !type.ContainsGenericParameters).ToList();

        var unlisted = types.SelectMany(type => type.GetFields(anyAccess | BindingFlags.Static))
            .Where(it => it.GetValue(null) is T one && !registered.Contains(one)).Select(it => it.DeclaringType);

        var unregisteredTypes = types.Where(type => type.IsAssignableTo(typeof(T)) && !type.IsAbstract)
            .Where(type => type.GetConstructor(anyAccess | BindingFlags.Instance, []) != null)
            .Except(registered.Select(it => it.GetType()));

        var missing = unlisted.Union(unregisteredTypes).ToList();
        Assert.True(missing.Count == 0, $"Missing in {list}: {string.Join(", ", missing)}");
    }

    [Fact]
    public void A_reset_clears_tables_player_language_and_listeners()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 5);
        StaminaManager.Instance.StaminaChanged += (_, _) => Assert.Fail("This listener should have been removed.");
        RewardServices.Instance = null!;
        LocalizationManager.Instance.Apply("""{ "date.day": { "en": " days" } }"""u8, Language.English);
        Assert.Equal("1 days", TimeUtils.GetDurationText(TimeSpan.FromDays(1), 1));
        TakeErrorLines("translation not found");

        FreshStart.Reset();

        Assert.Empty(MissionsStorage.Instance.Missions);
        Assert.Equal(0, MoneyManager.Instance.Coins);
        Assert.NotNull(RewardServices.Instance);
        Assert.Equal("1d", TimeUtils.GetDurationText(TimeSpan.FromDays(1), 1));
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
        StaminaManager.Instance.Remove(1);
    }
}
