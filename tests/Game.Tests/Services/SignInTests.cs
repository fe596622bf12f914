using Skelmoor.Debugging;
using Skelmoor.Leaderboards;
using Skelmoor.Services;
using static Skelmoor.AuthService;

namespace Skelmoor.Tests;

public sealed class SignInTests : DataFolderTest
{
    static LeaderboardService Leaderboard => LeaderboardService.Instance;

    [Fact]
    public void A_fresh_start_is_signed_in_and_is_the_same_player_after_a_restart()
    {
        WholeGame.Start();
        string id = Leaderboard.PlayerId;
        Assert.NotEmpty(id);
        Settings.Instance.PlayerName = "Ada";
        Assert.Equal("Ada", Leaderboard.PlayerAlias);
        WholeGame.Start();
        Assert.Equal(id, Leaderboard.PlayerId);
    }

    [Fact]
    public void All_callers_get_one_proof_which_only_the_players_own_services_accept()
    {
        WholeGame.Start();

        List<Auth?> auths = [];
        AuthService.Instance.GetAuthForPVP((_, auth, _) => auths.Add(auth));
        AuthService.Instance.GetAuthForWeeklyEvent((_, auth, _) => auths.Add(auth));
        WholeGame.RunUntil(() => auths.Count > 0);

        var proof = auths[0]!.GameCenterSignature!;
        Assert.Same(proof, auths[1]!.GameCenterSignature);
        LocalPlayer.Check(proof.PlayerId, proof.SignatureBase64, proof.SaltBase64);
        Assert.Throws<ServiceException>(() => LocalPlayer.Check(proof.PlayerId, proof.SaltBase64, proof.SaltBase64));

        string loggedText = Secrets.Mask(proof.ToJson().ToJsonString()) + proof;
        Assert.DoesNotContain("\"Slt\":\"", loggedText);
        Assert.DoesNotContain(proof.SignatureBase64, loggedText);

        ServicesFolder.Path = GetPath("another machine");
        Assert.Throws<ServiceException>(() => LocalPlayer.Check(proof.PlayerId, proof.SignatureBase64, proof.SaltBase64));
    }

    [Fact]
    public void Without_a_signed_in_player_every_request_for_a_proof_is_refused_at_once()
    {
        Leaderboard.Init(new StubLeaderboard());
        List<AuthResult> results = [];
        AuthService.Instance.GetAuthForPVP((result, _, _) => results.Add(result));
        AuthService.Instance.GetAuthsForSync((result, _, _) => results.Add(result));
        Assert.Equal([AuthResult.NotLoggedIn, AuthResult.NotLoggedIn], results);
    }

    [Fact]
    public void The_chosen_player_is_remembered_until_he_signs_out()
    {
        static void Launch()
        {
            Start();
            var service = new GameCenterStub();
            service.Players.Add(new("guest", "Guest", "A guest", "", "", "", 0));
            Leaderboard.Init(service);
        }

        Launch();
        Leaderboard.Logout();

        // chooses the guest, who comes after this machine's own player
        GameCenterStub.Picker = (_, choose) => choose(1);
        Leaderboard.AuthenticateOrShowWarning();
        Launch();
        Assert.Equal("Guest", Leaderboard.PlayerAlias);
        Leaderboard.Logout();
        Launch();
        Assert.Equal(LocalPlayer.Instance.Id, Leaderboard.PlayerId);
    }
}
