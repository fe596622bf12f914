using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>The buffers and draw calls of a <see cref="SpriteBatch"/> on the graphics card.</summary>
static unsafe class SpriteBuffers
{
    /// <summary>The largest number whose corners 16-bit indices can address.</summary>
    const int QuadsPerBuffer = 16384;

    /// <summary>Several buffers used in turn, so that none is overwritten while it is still being drawn.</summary>
    static readonly (uint Array, uint Vertices)[] buffers = new (uint, uint)[6];
    static int currentBuffer;

    static void Load()
    {
        // Each quad is drawn as two triangles, which share two of its four corners.
        Span<int> triangles = [0, 1, 2, 0, 2, 3];
        var indices = new ushort[QuadsPerBuffer * triangles.Length];
        for (int i = 0; i < indices.Length; i++)
        {
            var (quad, corner) = Math.DivRem(i, triangles.Length);
            indices[i] = (ushort)(quad * 4 + triangles[corner]);
        }

        for (int i = 0; i < buffers.Length; i++)
        {
            buffers[i].Array = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(buffers[i].Array);
            buffers[i].Vertices = Rlgl.LoadVertexBuffer(null, QuadsPerBuffer * 4 * sizeof(Vertex), dynamic: true);

            // The fields of a Vertex: position, texture coordinates, tint and mix.
            SetAttribute(location: 0, components: 2, Rlgl.FLOAT, offset: 0);
            SetAttribute(location: 1, components: 2, Rlgl.FLOAT, offset: 8);
            SetAttribute(location: 2, components: 4, Rlgl.UNSIGNED_BYTE, offset: 16);
            SetAttribute(location: 3, components: 4, Rlgl.UNSIGNED_BYTE, offset: 20);

            fixed (ushort* first = indices)
                Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), dynamic: false);
        }

        Rlgl.DisableVertexArray();
    }

    static void SetAttribute(uint location, int components, int type, int offset)
    {
        Rlgl.SetVertexAttribute(location, components, type, type == Rlgl.UNSIGNED_BYTE, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(location);
    }

    /// <param name="hiddenQuadCount">number of quads at the start that aren't drawn, although their textures are loaded</param>
    public static void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Run> runs, int hiddenQuadCount, in View view)
    {
        if (buffers[0].Array == 0)
            Load();

        // Reading a texture's ID loads it. That may fail, and it binds the texture, so do it before changing any state.
        foreach (var run in runs)
            _ = run.Texture?.Id;

        int quadCount = vertices.Length / 4;
        if (hiddenQuadCount == quadCount)
            return;

        Begin(view);

        int runIndex = 0;
        for (int from = hiddenQuadCount; from < quadCount; from += QuadsPerBuffer)
        {
            int to = Math.Min(quadCount, from + QuadsPerBuffer);
            Upload(vertices[(from * 4)..(to * 4)]);

            while (runIndex < runs.Length && runs[runIndex].First < to)
            {
                int end = runIndex + 1 < runs.Length ? runs[runIndex + 1].First : quadCount;
                int first = Math.Max(runs[runIndex].First, from);
                int last = Math.Min(end, to);
                if (first < last)
                    DrawRun(runs[runIndex], first - from, vertices[(first * 4)..(last * 4)], view);
                // A run that doesn't fit in this buffer continues in the next one.
                if (end > to)
                    break;

                runIndex++;
            }
        }

        End();
    }

    static void Begin(in View view)
    {
        // Flush what raylib itself has queued first.
        Rlgl.DrawRenderBatchActive();
        Rlgl.Viewport(view.X, view.Y, view.Width, view.Height);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
        Rlgl.ActiveTextureSlot(0);
    }

    static void Upload(ReadOnlySpan<Vertex> vertices)
    {
        currentBuffer = (currentBuffer + 1) % buffers.Length;
        Rlgl.EnableVertexArray(buffers[currentBuffer].Array);
        fixed (Vertex* first = vertices)
            Rlgl.UpdateVertexBuffer(buffers[currentBuffer].Vertices, first, vertices.Length * sizeof(Vertex), 0);
    }

    /// <param name="first">index of the run's first quad in the buffer</param>
    static void DrawRun(in Run run, int first, ReadOnlySpan<Vertex> vertices, in View view)
    {
        run.Material.Apply(view);
        run.Texture?.UseMipmaps(IsReduced(run.Texture, vertices, view));
        Rlgl.EnableTexture(run.Texture?.Id ?? Rlgl.GetTextureIdDefault());

        if (run.Clip == Bounds.Infinite)
        {
            Rlgl.DisableScissorTest();
        }
        else
        {
            var (x, y, width, height) = view.GetPixels(run.Clip);
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(x, y, width, height);
        }

        // Each quad has six indices: two triangles.
        Rlgl.DrawVertexArrayElements(first * 6, vertices.Length / 4 * 6, null);
    }

    /// <summary>Whether any of these quads shows the texture so small that the shader would choose a mipmap.</summary>
    static bool IsReduced(Texture texture, ReadOnlySpan<Vertex> vertices, in View view)
    {
        // Because of the bias in ShaderCode, the first mipmap is used from 2.38 texels per pixel.
        const float maxTexelsPerPixel = 2.2f;
        float maxTexelsPerUnit = maxTexelsPerPixel * MathF.Abs(view.ToClip.M11) * view.Width / 2;
        var textureSize = new Vector2(texture.Width, texture.Height);
        for (int i = 0; i < vertices.Length; i += 4)
        {
            if (IsSideReduced(vertices[i], vertices[i + 1]) || IsSideReduced(vertices[i + 1], vertices[i + 2]))
                return true;
        }

        return false;

        bool IsSideReduced(in Vertex a, in Vertex b)
        {
            float units = Vector2.Distance(new(a.X, a.Y), new(b.X, b.Y));
            float texels = Vector2.Distance(new Vector2(a.U, a.V) * textureSize, new Vector2(b.U, b.V) * textureSize);
            return texels > units * maxTexelsPerUnit;
        }
    }

    static void End()
    {
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }
}
