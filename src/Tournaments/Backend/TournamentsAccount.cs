using static Corvane.Tournaments.TournamentsConstants;

namespace Corvane.Tournaments;

/// <summary>Signs the player in, and remembers whose account the stored answers belong to.</summary>
sealed class TournamentsAccount(BackendServices services)
{
    const string TokenKey = "TournamentsUserToken";
    const string ServerKey = "TournamentsServer";

    readonly BackendCachingController<AccountResponseData> account = new(EndPointAccount, DataSaveAccount, services);
    bool isSigningIn;

    /// <summary>Raised when another player than the stored one signs in, or the same one at another server, before that is asked.</summary>
    public event Action? PlayerChanged;

    /// <summary>The token of the player who last signed in, or "".</summary>
    public string CachedToken { get; private set; } = services.Store.GetValue(TokenKey, "");

    string Server => services.ServerLink.GetLink();

    /// <summary>Calls <paramref name="signedIn"/> on success. A call while another one runs is dropped.</summary>
    public void SignIn(string token, string? name, Action signedIn)
    {
        if (isSigningIn) return;
        isSigningIn = true;
        // Older versions stored no server: they had the present one.
        if (CachedToken != "" && (CachedToken != token || services.Store.GetValue(ServerKey, Server) != Server))
        {
            Remember("");
            account.ClearCache();
            PlayerChanged?.Invoke();
        }

        var knownName = CachedToken == "" ? null : account.Info?.username;
        if (!string.IsNullOrEmpty(name) && name != knownName) account.RequestPut(token, new AccountRequest(name), OnAccountResult);
        else if (string.IsNullOrEmpty(knownName)) account.Request(token, OnAccountResult);
        else OnAccountResult(true);

        void OnAccountResult(bool success)
        {
            isSigningIn = false;
            if (!success) return;
            Remember(token);
            signedIn();
        }
    }

    void Remember(string token)
    {
        CachedToken = token;
        services.Store.SetValue(TokenKey, token);
        services.Store.SetValue(ServerKey, Server);
    }
}
