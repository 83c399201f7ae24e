using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>A headless host with a camera and a canvas whose units are pixels.</summary>
sealed class Sheet : IDisposable
{
    public Sheet(int width = 800, int height = 600)
    {
        Host = new(width, height);
        Root = Host.Do(() =>
        {
            var camera = new SceneObject("Camera").Add(new Camera { Background = "#F3F5F3" });
            var canvas = new SceneObject("Canvas");
            canvas.Add(new Canvas { ReferenceSize = new(width, height), Camera = camera });
            return canvas;
        });
    }

    public HeadlessHost Host { get; }
    public SceneObject Root { get; }

    public void Dispose() => Host.Dispose();
}
