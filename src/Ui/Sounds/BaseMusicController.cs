/*
 * Runs one playlist at a time as a routine on the mixer, starting a clip and waiting for the
 * mixer's callback before the next. Starting a playlist first stops the current one. Stopping ends
 * the routine as well as the mixer's plays under that playlist's id.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Plays the clips of one playlist after each other, for ever.</summary>
sealed class BaseMusicController(BaseMixerController mixer)
{
    MusicPlaylist? current;
    Routine? playing;

    public void PlayPlaylist(MusicPlaylist playlist)
    {
        Stop();
        current = playlist;
        // An empty playlist must not start the routine, whose endless loop would then never reach
        // a yield and would hang.
        if (playlist.AudioClipModels.Length > 0) playing = mixer.Run(Play(playlist));
    }

    public void Stop()
    {
        playing?.Stop();
        if (current != null) mixer.StopAll(current.Id);
        (current, playing) = (null, null);
    }

    IEnumerator<Wait> Play(MusicPlaylist playlist)
    {
        AudioClipModel[] order = [.. playlist.AudioClipModels];
        while (true)
        {
            if (playlist.ShuffleClips) Shuffle(order);
            foreach (var clip in order)
            {
                var isPlaying = true;
                mixer.Play(playlist.Id, clip, AudioCategory.Music, delay: 0, repeatTime: 1, () => isPlaying = false);
                yield return Wait.NextFrame;
                yield return Wait.Until(() => !isPlaying);
            }
        }
    }

    /// <summary>Moves every clip to another place.</summary>
    static void Shuffle(AudioClipModel[] clips)
    {
        for (var last = clips.Length - 1; last > 0; last--) clips.Swap(last, Stage.Current.Random.Next(last));
    }
}
