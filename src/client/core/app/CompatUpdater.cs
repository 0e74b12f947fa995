/*
 * Passes each request straight on to the component, scene object, camera, input or bundle it is
 * given, and keeps no result, so a caller that asks often does better to hold on to the answer, as
 * CachedBehaviour does.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>Finds the components beside another one.</summary>
public static class CompatUpdater
{
    /// <summary>
    /// Null means that no such component was found; this and the lookups below hand it on, so the
    /// caller has to check.
    /// </summary>
    public static Camera? GetCamera(Component c) => c.Get<Camera>();

    public static Camera? GetCamera(SceneObject o) => o.Get<Camera>();

    public static Collider? GetCollider(Component c) => c.Get<Collider>();

    public static Collider? GetCollider(SceneObject o) => o.Get<Collider>();

    public static Body? GetRigidBody(Component c) => c.Get<Body>();

    public static ClipPlayer? GetAnimation(Component c) => c.Get<ClipPlayer>();

    public static ClipPlayer? GetAnimation(SceneObject o) => o.Get<ClipPlayer>();

    public static SceneLight? GetLight(Component c) => c.Get<SceneLight>();

    public static SceneLight? GetLight(SceneObject o) => o.Get<SceneLight>();

    public static AudioSource? GetAudio(Component c) => c.Get<AudioSource>();

    public static Renderer? GetRenderer(Component c) => c.Get<Renderer>();

    public static Renderer? GetRenderer(SceneObject o) => o.Get<Renderer>();

    public static Particles? GetParticleSystem(Component c) => c.Get<Particles>();

    public static bool OrthoGraphic(Camera camera) => camera.Ortho;

    public static int GetSelectPos(TextInput editor) => editor.Anchor;

    /// <summary>
    /// A null from the bundle reaches the caller unchanged.
    /// </summary>
    public static byte[]? Read(AssetBundle bundle, string name) => bundle.Read(name);
}
