namespace Skelmoor.Tests;

public sealed class SoundSetTests : BattleTest
{
    readonly SoundManager manager;

    public SoundSetTests()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        manager = new SceneObject("sounds").Add<SoundManager>();
        manager.Init();
    }

    public static TheoryData<string> Sets =>
        [.. typeof(SoundSet).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(SoundSet))).Select(type => type.Name)];

    static SoundsBattle Sounds => SoundManager.TryGetSoundManager<SoundsBattle>()!;

    static AudioSource NewSource() => new SceneObject("source").Add(new AudioSource { Group = SoundManager.BattleSoundGroup });

    static void AssertPlays(string name, AudioSource source)
    {
        Assert.True(source.IsPlaying);
        Assert.True(SoundFiles.GetTakes(name).Any(take => take.Samples.SequenceEqual(source.Clip!.Samples)), $"It isn't {name}.");
    }

    /// <summary>Checks that only one of the sets' own sources plays, with this clip. Then stops it.</summary>
    void AssertSetPlays(string name)
    {
        var source = Assert.Single(manager.Object.GetInChildren<AudioSource>(), source => source.IsPlaying);
        AssertPlays(name, source);
        source.Stop();
    }

    /// <summary>The game is silent if a clip is missing, so no other test would fail.</summary>
    [Theory]
    [MemberData(nameof(Sets))]
    public void Every_clip_of_a_sound_set_exists(string set)
    {
        var template = (Template)SoundTemplates.Find(set)!.Single().Asset;
        Lines.Clear();
        template.Create(manager.Object);
        Assert.True(Lines.Count == 0, string.Join('\n', Lines));
    }

    [Fact]
    public void Every_map_set_has_ambient_sounds()
    {
        Lines.Clear();

        foreach (int set in MissionsStorage.Instance.Missions.Values.Select(it => it.SetId).Distinct())
            SoundManager.TryPlayOn<SoundsPlace>(it =>
            {
                it.PlayAmbience(set);
                it.PlayCall();
            });

        Assert.True(Lines.Count == 0, string.Join('\n', Lines));
        Assert.Equal(2, manager.Object.GetInChildren<AudioSource>().Count(source => source.IsPlaying));
    }

    [Fact]
    public void Every_kind_of_weapon_has_its_own_sound()
    {
        Assert.All(Enum.GetValues<Weapon.WeaponType>(), type =>
        {
            var source = NewSource();
            Sounds.WeaponShoot(source, type);

            if (type is Weapon.WeaponType.None or Weapon.WeaponType.Flamethrower or Weapon.WeaponType.Turret)
                Assert.False(source.IsPlaying);
            else
                AssertPlays(type == Weapon.WeaponType.Smoker ? "soundsSmoker" : $"soundsWeapon{type}", source);
        });
    }

    [Theory]
    [InlineData(CreatureType.h_naked, false, "soundsMeleeAttacksHumans")]
    [InlineData(CreatureType.h_naked, true, "soundMeleeCritAttack")]
    [InlineData(CreatureType.z_naked, false, "soundsMeleeAttackZombie")]
    [InlineData(CreatureType.z_naked, true, "soundMeleeCritAttack")]
    public void The_sound_of_a_blow_depends_on_who_deals_it(CreatureType dealer, bool isCritical, string clip)
    {
        Begin();
        Sounds.MeleeHit(isCritical, Put(dealer, 300));
        AssertSetPlays(clip);
    }

    [Fact]
    public void Only_the_jailers_critical_blow_has_a_sound_of_its_own()
    {
        Begin();
        var source = NewSource();
        Sounds.SpecialMeleeHit(Put(CreatureType.h_naked, 300), source);
        Assert.False(source.IsPlaying);
        Sounds.SpecialMeleeHit(Put(CreatureType.h_jailer, 300), source);
        AssertPlays("soundMeleeCritJailer", source);
    }

    [Fact]
    public void Neither_fire_nor_the_minigun_interrupts_the_sound_that_a_unit_plays()
    {
        Begin();

        var unit = Put(CreatureType.h_cop, 300);
        var source = unit.BattleUnit.AudioSource;
        Sounds.WeaponShoot(source, Weapon.WeaponType.Pistol);
        Sounds.PlayFireDamage(unit);
        Sounds.PlayMinigun(source);
        AssertPlays("soundsWeaponPistol", source);

        source.Stop();
        Sounds.PlayFireDamage(unit);
        AssertPlays("soundsFireDamage", source);
    }

    [Fact]
    public void Hits_on_the_barricade_never_sound_alike_in_a_row_and_are_dropped_without_a_free_source()
    {
        AudioSource[] sources = [NewSource(), NewSource()];
        for (int i = 0; i < 30; i++)
        {
            Array.ForEach(sources, source => source.Stop());
            Sounds.BarricadeAttacked(sources);
            Sounds.BarricadeAttacked(sources);

            var first = sources[0].Clip;
            var second = sources[1].Clip;
            Assert.NotSame(first, second);
            Sounds.BarricadeAttacked(sources);
            Assert.Equal((first, second), (sources[0].Clip, sources[1].Clip));
        }
    }

    /// <param name="isMissing">whether a missing sound is reported</param>
    [Theory]
    [InlineData(Shop.Box.Shop_Box1, "soundChestFall", "soundChestOpenMilitary", false)]
    [InlineData(Shop.Box.LegBox, "soundChestFall", "soundChestOpenLegendary", false)]
    [InlineData(Shop.Box.HWBox, "soundChestFallHalloween", null, false)]
    [InlineData(Shop.Box.XmasBox, "soundChestFall", null, true)]
    public void The_kind_of_a_box_decides_how_it_sounds_when_it_falls_and_opens(Shop.Box box, string fall, string? open, bool isMissing)
    {
        var map = SoundManager.TryGetSoundManager<SoundsMap>()!;
        var pack = SoundManager.TryGetSoundManager<SoundsCommon>()!.SourcePack;
        map.PlayChestFall(box);
        AssertSetPlays(fall);

        map.PlayChestOpen(box);

        if (open == null)
            Assert.False(pack.IsPlaying);
        else
            AssertPlays(open, pack);

        Assert.Equal(isMissing, Lines.Contains($"Sound for box {box} is not found in SoundsMap.PlayChestOpen()"));
        if (isMissing)
            TakeErrorLines("XmasBox");
    }
}
