namespace Corvane.Tournaments;

/// <summary>Queues finished games and posts them, one request for each player.</summary>
sealed class GameResultsSender(BackendServices services, Action allSent)
{
    readonly BackendTimeStampController endpoint = new(TournamentsConstants.EndPointGameResult, services);

    public SavedGamesProvider Queue { get; } = new(services.Store, services.Clock);

    /// <summary>Posts what is ready. After a failure the rest stays queued for the next call.</summary>
    public void Send()
    {
        if (Queue.GetSavedGameResults() is not [var group, ..]) return;
        Queue.OnSavedGameResultRequest(group);
        endpoint.RequestPost(group.Key, new TournamentsGameRequest([.. group.Select(saved => saved.Result.RequestInfo)]), success =>
        {
            Queue.OnSavedGameResultResponse(success, group);
            if (!success) return;
            if (Queue.GetSavedGameResults().Count > 0) Send();
            else allSent();
        });
    }
}
