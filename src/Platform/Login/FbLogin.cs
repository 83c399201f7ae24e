/*
 * Runs a social login through a plug-in class and hands the outcome to callbacks. Initialize comes
 * first: it stores the age restriction, registers the listener and opens the plug-in. Login and
 * RequestUserData both go through Ask, which fails at once when the player is restricted or the
 * plug-in isn't open, and otherwise keeps the callback until OnNativeMessage gets the matching
 * message.
 */
using System.Text.Json;

namespace Corvane.Platform;

public enum FacebookResultType
{
    Success,
    Failed,
    Canceled,
}

/// <summary>Why a login or a question about the player failed.</summary>
public readonly record struct FbLoginError(int Code, string Message);

/// <summary>The public profile of the player's account.</summary>
public sealed record FbUserData(string Id, string Name, string Url, string Email);

public delegate void FbLoginResultDelegate(FacebookResultType resultType, FbLoginError error, FbUserData? userData);

/// <summary>Logs the player in with a social account, unless they are restricted by age.</summary>
public sealed class FbLogin
{
    /// <summary>
    /// One place for each kind of question, so a login and a profile request can wait side by side.
    /// A newer request of the same kind replaces the callback before it.
    /// </summary>
    FbLoginResultDelegate? onLogin, onUserData;
    /// <summary>
    /// Null until Initialize, so it also tells whether the plug-in has been started.
    /// </summary>
    IPluginClass? plugin;
    bool isRestrictedByAge;

    /// <summary>Starts the plug-in, once.</summary>
    public void Initialize(bool isRestrictedByAge)
    {
        if (plugin != null) return;
        this.isRestrictedByAge = isRestrictedByAge;
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        plugin = LumoNativeAndroid.Plugins.Open("com.vantrel.facebook.login.engine.FacebookLoginPlugin");
        plugin.Call("FacebookLoginInit", """{"logs":"False"}""");
    }

    public void Login(FbLoginResultDelegate? callback) => Ask("Facebook_Login", callback, ref onLogin);

    public void RequestUserData(FbLoginResultDelegate? callback) => Ask("Facebook_UserData", callback, ref onUserData);

    public void Logout()
    {
        // IsLoggedIn is true only with an open plug-in, which is why plugin can't be null here.
        if (IsLoggedIn()) plugin!.Call("Facebook_Logout");
    }

    /// <summary>
    /// A missing plug-in, or an answer that isn't the boolean true, counts as logged out.
    /// </summary>
    public bool IsLoggedIn() => !isRestrictedByAge && plugin?.Call("Facebook_IsLoggedIn") is true;

    void Ask(string method, FbLoginResultDelegate? callback, ref FbLoginResultDelegate? waiting)
    {
        if (isRestrictedByAge)
        {
            callback?.Invoke(FacebookResultType.Failed, new(-2, "age gate"), null);
        }
        else if (plugin == null)
        {
            callback?.Invoke(FacebookResultType.Failed, new(-1, "not initialized"), null);
        }
        else
        {
            // Stored before the call, so that a message sent during it finds its callback.
            waiting = callback;
            plugin.Call(method);
        }
    }

    void OnNativeMessage(string message, string data)
    {
        switch (message)
        {
            case "Facebook_LoginFinished" or "Facebook_UserDataFinished":
                Caller()?.Invoke(FacebookResultType.Success, default, Read<FbUserData>());
                break;
            case "Facebook_LoginFailed" or "Facebook_UserDataFailed":
                var failure = Read<Failure>();
                Caller()?.Invoke(FacebookResultType.Failed, new(failure.Code, failure.Error), null);
                break;
            case "Facebook_LoginCancelled":
                onLogin?.Invoke(FacebookResultType.Canceled, default, null);
                break;
        }

        // The prefix picks the callback: "Facebook_LoginFailed" goes to onLogin,
        // "Facebook_UserDataFailed" to onUserData.
        FbLoginResultDelegate? Caller() => message.StartsWith("Facebook_Login", StringComparison.Ordinal) ? onLogin : onUserData;

        // The web options ignore the case of names and accept numbers in quotes, so "code":"7"
        // fills Code with 7.
        T Read<T>() => JsonSerializer.Deserialize<T>(data, JsonSerializerOptions.Web)!;
    }

    sealed record Failure(string Error, int Code);
}
